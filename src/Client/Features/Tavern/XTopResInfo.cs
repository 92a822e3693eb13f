namespace Crownmere;

/// <summary>
/// Up to four amounts at the top of a screen, each with its icon. The screen says what they are and where a tap on one leads.
/// </summary>
public sealed class XTopResInfo : XUIBehaviour
{
    const int Unchanged = -1;

    readonly string?[] m_ids = ["", "", "", ""];

    public GameObject Item1 => Slot(0);

    public GameObject Item2 => Slot(1);

    public GameObject Item3 => Slot(2);

    public GameObject Item4 => Slot(3);

    /// <summary>A slot without an icon hides.</summary>
    public void SetResIcon(string? id1, string? id2, string? id3, string? id4)
    {
        foreach (var (i, id) in ((string?[])[id1, id2, id3, id4]).Index())
        {
            Slot(i).SetActive(id is not null);
            if (id == m_ids[i])
                continue;
            m_ids[i] = id;
            Slot(i).GetWidget<Sprite>("icon").SetSpriteName(id);
        }
    }

    /// <summary>An amount of -1 stays as it is.</summary>
    public void SetResValue(long value1, long value2, long value3, long value4)
    {
        foreach (var (i, value) in ((long[])[value1, value2, value3, value4]).Index())
            if (value != Unchanged)
                Slot(i).GetWidget<Label>("value").SetText(XUtil.ToFormatString(value, 1));
    }

    GameObject Slot(int i) => gameObject.GetElement($"Item{i + 1}");
}

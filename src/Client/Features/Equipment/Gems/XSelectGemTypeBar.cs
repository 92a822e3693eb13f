namespace Crownmere;

/// <summary>Chooses gems by whom they help. A second click on a choice shows all again.</summary>
public sealed class XSelectGemTypeBar : XUIBehaviour
{
    const int All = 0, Kinds = 5;

    Action? m_change_cb;

    /// <summary>0 for all.</summary>
    public int m_select_type { get; private set; }

    /// <param name="change_cb">Hears of every choice, the first one included.</param>
    public void Init(Action change_cb)
    {
        m_change_cb = change_cb;
        for (var kind = All; kind <= Kinds; kind++)
        {
            var choice = kind;
            xButton($"list/{kind}").SetListener(_ => SetSelectType(choice == m_select_type ? All : choice));
        }
        SetSelectType(All);
    }

    public void SetSelectType(int type)
    {
        m_select_type = type;
        xSubObject("selected").Position = xSubObject($"list/{type}").Position;
        m_change_cb?.Invoke();
    }

    /// <summary>The gems of the bag that fit the choice, the highest first.</summary>
    /// <param name="level">0 for all.</param>
    public List<string> Held(int level = 0) => GemController.Held(id => (level == 0 || GemController.GetLvById(id) == level)
        && (m_select_type == All || GemController.Row(id)?.GetInt("1.target_f") == m_select_type));
}

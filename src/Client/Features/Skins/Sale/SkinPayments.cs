namespace Crownmere;

/// <summary>A skin on sale: its picture, and what it gives as a text that moves when it is long.</summary>
abstract class BaseSkinPayment(enItemType type)
{
    /// <summary>How far a text goes in a second, at speed 1.</summary>
    const int PixelsPerUnit = 280;

    Label? m_text;
    float m_speed;

    protected GameObject Root { get; private set; } = null!;

    public void Init(GameObject root) => Root = root;

    /// <param name="skin">The skin's number.</param>
    /// <param name="speed">How fast a long text moves.</param>
    public void UpdateUI(int skin, float speed)
    {
        m_speed = speed;
        m_text ??= Root.GetWidget<Label>("Attribute");
        m_text.Text = Describe(skin);
        MoveTo(0);
        ShowPicture(skin);
    }

    /// <summary>Runs with every frame while the skin shows.</summary>
    public virtual void OnUpdate()
    {
        if (m_text is not { } text || text.Height <= View(text))
            return;
        // What has left above comes back from below.
        var place = text.gameObject.LocalPosition.Y - View(text) / 2 + m_speed * PixelsPerUnit * Time.Delta;
        MoveTo(place > text.Height ? -View(text) : place);
    }

    protected abstract void ShowPicture(int skin);

    static float View(Label text) => text.gameObject.Parent!.GetComponent<Panel>()!.Height;

    void MoveTo(float above) =>
        m_text!.gameObject.LocalPosition = m_text.gameObject.LocalPosition with { Y = View(m_text) / 2 + above };

    /// <summary>What it gives while it is worn, and then what it gives as long as one has it.</summary>
    string Describe(int skin)
    {
        var rows = (MarchSkinController.GetSkinFxCfg(type)?.GetSubJsonTree($"{skin}") ?? JsonTree.Empty).Values.OfType<JsonTree>()
            .ToLookup(static row => row.GetInt("type_num", SkinKind.WhileWorn) == SkinKind.WhileWorn);
        return string.Join('\n', Lines("itemUseAttribute", rows[true]).Concat(Lines("itemAktiveAttribute", rows[false])));
    }

    static List<string> Lines(string title, IEnumerable<JsonTree> rows)
    {
        List<string> lines = [.. rows.SelectMany(static row => row.GetTree("effect").GetKeysArray()
            .Select(key => $"{Localization.Get($"buff_name_{row.GetInt("target_f")}_{key}")}: {Tints.Better}"
                + XUtil.ToPercent(row.GetFloat("effect." + key)) + "[-]"))];
        if (lines.Count > 0)
            lines.Insert(0, $"{Tints.Strong}{Localization.Get(title)}:[-]");
        return lines;
    }
}

/// <summary>The player's castle in a skin.</summary>
sealed class CastleSkinPayment() : BaseSkinPayment(enItemType.CastleSkin)
{
    protected override void ShowPicture(int skin) => SkinStage.ShowCastle(Root, skin, sign: null);
}

/// <summary>A sign above the player's castle.</summary>
sealed class SignSkinPayment() : BaseSkinPayment(enItemType.SignSkin)
{
    protected override void ShowPicture(int skin) =>
        SkinStage.ShowCastle(Root, MarchSkinController.defaultCateId, MarchSkinController.GetSkinIcon(enItemType.SignSkin, skin));
}

/// <summary>An army that marches and fights in a skin.</summary>
sealed class MarchSkinPayment() : BaseSkinPayment(enItemType.MarchSkin)
{
    MarchPlay? m_play;

    public override void OnUpdate()
    {
        base.OnUpdate();
        m_play?.OnUpdate();
    }

    protected override void ShowPicture(int skin) => (m_play ??= new(Root)).Begin(skin);
}

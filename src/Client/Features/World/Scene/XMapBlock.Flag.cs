namespace Crownmere;

/// <remarks>The flag that an alliance or the king has planted on a cell, with what it says.</remarks>
public sealed partial class XMapBlock
{
    Template m_flagTemplate = null!;
    GameObject? flag;
    string transStr = "";

    /// <summary>What it says, if there is one.</summary>
    internal MapPlate? FlagPlate { get; private set; }

    /// <summary>Shows the flag anew.</summary>
    public void CheckFlag()
    {
        var mark = Bookmarks.GetMapMark(Player.GetInt("k"), m_pos.X, m_pos.Y);
        if (mark is not null && flag is null)
        {
            flag = m_flagTemplate.Build(gameObject);
            FlagPlate = flag.GetComponentInChildren<MapPlate>(inactiveToo: true);
            FlagPlate?.LeadTo(() => UIWorldMap.OpenCell(JsonTree.Create("x", m_pos.X, "y", m_pos.Y)));
        }
        flag?.SetActive(mark is not null);
        if (mark is null)
            return;
        var isAlliances = mark.GetEnum<enBookmark>("type") == enBookmark.Union;
        flag!.GetWidget<Sprite>("icon").SetSpriteName((isAlliances ? "mapFlag_" : "kingdomFlag_") + mark.GetString("img"));
        var (name, label) = (mark.GetString("name"), flag.GetWidget<Label>("Label"));
        flag.GetElement("top").SetActive(name != "");
        transStr = "";
        SetFlagText(label, name);
        flag.GetElement("translateBtn").SetListener(_ =>
        {
            if (transStr != "")
                SetFlagText(label, label.Text == Markup.Escape(transStr) ? name : transStr);
            else
                TranslateMgr.Instance.AutoTranslate(name, reply =>
                {
                    // The map may have moved on meanwhile, and the block shows another flag.
                    if (label.Text == Markup.Escape(name))
                        SetFlagText(label, transStr = reply.GetString("content"));
                });
        });
    }

    /// <summary>Its words stay readable from further off.</summary>
    public void ScaleFlag(float scale) => flag?.LocalScale = new(scale, scale, 1);

    /// <summary>Writes on the plate, which becomes as large as the text. A long one is broken into lines.</summary>
    public static void SetFlagText(Label lab, string str)
    {
        const int Widest = 220, TwoLines = 31, Edge = 14, Button = 24;
        (lab.Overflow, lab.Width) = (Overflow.ResizeHeight, Widest);
        lab.SetText(Markup.Escape(str));
        if (lab.Height < TwoLines)
            lab.Overflow = Overflow.ResizeFreely;
        var plate = lab.gameObject.Parent!.GetComponent<Widget>()!;
        (plate.Width, plate.Height) = (lab.Width + Button + 2 * Edge, lab.Height + Edge);
        lab.gameObject.LocalPosition = new(-Button / 2, plate.Height / 2, 0);
        plate.gameObject.GetElement("translateBtn").LocalPosition = new((lab.Width + Edge) / 2, plate.Height / 2, 0);
    }
}

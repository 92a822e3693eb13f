namespace Crownmere;

/// <remarks>The flag that an alliance or the king has planted on a cell, with what it says.</remarks>
public sealed partial class XMapBlock
{
    /// <summary>Kinds of bookmarks. Those of a player himself show in his list only.</summary>
    const int OfAlliance = 4, OfKingdom = 5;

    Template m_flagTemplate = null!;
    GameObject? flag;
    string transStr = "";

    /// <summary>Shows the flag anew.</summary>
    public void CheckFlag()
    {
        var k = Player.GetInt("k");
        var mark = GlobalManager.IS_NEW_MAP ? Player.GetSubJsonTreeList("bookmark")
            .Where(mark => (mark.GetInt("k"), mark.GetInt("x"), mark.GetInt("y")) == (k, m_pos.X, m_pos.Y) && mark.GetInt("type") is OfAlliance or OfKingdom)
            .MaxBy(static mark => mark.GetInt("type")) : null;
        if (mark is not null)
            flag ??= m_flagTemplate.Build(gameObject);
        flag?.SetActive(mark is not null);
        if (mark is null)
            return;
        flag!.GetWidget<Sprite>("icon").SetSpriteName((mark.GetInt("type") == OfAlliance ? "mapFlag_" : "kingdomFlag_") + mark.GetString("img"));
        var (name, top, label) = (mark.GetString("name"), flag.GetElement("top"), flag.GetWidget<Label>("Label"));
        top.SetActive(name != "");
        transStr = "";
        label.SetText(Markup.Escape(name));
        flag.GetElement("translateBtn").SetListener(_ =>
        {
            if (transStr != "")
                label.SetText(Markup.Escape(label.Text == Markup.Escape(transStr) ? name : transStr));
            else
                TranslateMgr.Instance.AutoTranslate(name, reply => label.SetText(Markup.Escape(transStr = reply.GetString("content"))));
        });
    }
}

namespace Crownmere;

/// <remarks>The flag that an alliance or the king has planted on a cell, with what it says.</remarks>
public sealed partial class XMapBlock
{
    Template m_flagTemplate = null!;
    GameObject? flag;
    string transStr = "";

    /// <summary>Shows the flag anew.</summary>
    public void CheckFlag()
    {
        var mark = Bookmarks.GetMapMark(Player.GetInt("k"), m_pos.X, m_pos.Y);
        if (mark is not null)
            flag ??= m_flagTemplate.Build(gameObject);
        flag?.SetActive(mark is not null);
        if (mark is null)
            return;
        flag!.GetWidget<Sprite>("icon").SetSpriteName((mark.GetEnum<ZemBookMarkController.enBookmark>("type") == ZemBookMarkController.enBookmark.Union ? "mapFlag_" : "kingdomFlag_") + mark.GetString("img"));
        var (name, top, label) = (mark.GetString("name"), flag.GetElement("top"), flag.GetWidget<Label>("Label"));
        top.SetActive(name != "");
        transStr = "";
        label.SetText(Markup.Escape(name));
        flag.GetElement("translateBtn").SetListener(_ =>
        {
            if (transStr != "")
                label.SetText(Markup.Escape(label.Text == Markup.Escape(transStr) ? name : transStr));
            else
                TranslateMgr.Instance.AutoTranslate(name, reply =>
                {
                    // The map may have moved on meanwhile, and the block shows another flag.
                    if (label.Text == Markup.Escape(name))
                        label.SetText(Markup.Escape(transStr = reply.GetString("content")));
                });
        });
    }
}

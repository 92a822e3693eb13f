namespace Crownmere;

/// <summary>Other lords' children whom the player's could marry.</summary>
static class Suitor
{
    /// <summary>Fills the part "child_suitor".</summary>
    public static void Show(GameObject row, JsonTree child)
    {
        row.GetWidget<Sprite>("icon").SetSpriteName(LoverController.PortraitOfChild(child));
        row.GetWidget<Label>("lv").SetText(BuildingStars.Level(child.GetInt("Level")));
        row.GetWidget<Label>("lordName").SetText($"{Localization.Get("marriage_29")}: {Markup.Escape(child.GetString("parentName"))}");
        row.GetWidget<Label>("childName").SetText(Markup.Escape(child.GetString("OffspringName")));
        row.GetWidget<Label>("childEffect").SetText(LoverController.GetChildBuffString(child));
        var country = child.GetString("countryCode");
        row.GetElement("nationalFlag").SetActive(country != "");
        if (country != "")
            row.GetWidget<Sprite>("nationalFlag").SetSpriteName("flag_" + country);
        row.GetElement("lord").LayRow(Pivot.Left, 6);
    }

    /// <summary>Answers an offer, if a knight of the player's fits.</summary>
    public static void Accept(JsonTree child)
    {
        if (Lovers.GetNoMarriageChildsByQual(child).Count == 0)
            UIMgr.instance.ShowMessage("marriage_39");
        else
            AskAtLimit(child, () => UIChildProposeAccept.Show(child));
    }

    /// <summary>Only a few partners who can do the same count, so the player shall know when there are enough.</summary>
    public static void AskAtLimit(JsonTree child, Action then)
    {
        var limit = LoverController.SpouseLimit;
        if (Lovers.HasMoreSameAttrPartner(child, limit))
            UIMgr.instance.ShowOKCancelCloseMessageBox(Localization.Get("msg_marriage_children", limit, limit), then);
        else
            then();
    }
}

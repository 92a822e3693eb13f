namespace Crownmere;

/// <summary>Shows the titles that a lord holds: those of his alliance, his kingdom, the ancient realm and the tarot knights.</summary>
static class LordTitles
{
    /// <param name="strip">The part "lord_titles".</param>
    /// <param name="lord">The lord's record, his own or the one that others see.</param>
    public static void Show(GameObject strip, JsonTree lord)
    {
        var (holy, end, kingdom) = (lord.GetInt("ancientTitle"), lord.GetInt("ancientTitleEndTime"), lord.GetInt("ancientTitleKid"));
        ShowOne("ContainerUnionTitle", "union_title_", lord.GetInt("unionTitle"), static id =>
            UITip.ShowTextTip(Alliance.GetUnionTitleNameAndBuffDes(id)));
        ShowOne("ContainerKingdomTitle", "kingdom_title_", lord.GetInt("titleId"), static id =>
            UITip.ShowTextTip(WorldMap.GetKingdomTitleNameAndBuffDes(id)));
        ShowOne("ContainerHolyTitle", "holy_title_", end >= Now ? holy : 0, id =>
            UITip.ShowTextTip(WorldMap.GetAncientTitleNameAndBuffDes(id, kingdom), Localization.Get("word_validityPeriod"), end - Now));
        ShowOne("TarotKnightsTitle", "tarot_knights_title_", lord.GetInt("tarotKnightsTitle"), static id =>
            UITip.ShowTextTip(WorldMap.GetTarotKnightsTitleBuffStr(id, "", "", true)));
        strip.GetComponent<UIGridEx>()!.Reposition();

        void ShowOne(string slot, string picture, int id, Action<string> tell)
        {
            strip.GetElement(slot).SetActive(id >= 1);
            if (id < 1)
                return;
            var icon = strip.GetWidget<Button>(slot);
            icon.SetButtonSpriteName(picture + id);
            icon.SetListener(_ => tell($"{id}"));
        }
    }

    /// <summary>The title that the lord has chosen to wear. False when there is none to show.</summary>
    public static bool ShowWorn(Sprite badge, string title)
    {
        var icon = ConfigManager.GetRow("lord_title", title).GetString("icon");
        badge.gameObject.SetActive(icon != "");
        if (icon != "")
            badge.SetLangSprite(icon);
        return icon != "";
    }
}

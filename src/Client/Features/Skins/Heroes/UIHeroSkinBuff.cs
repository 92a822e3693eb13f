namespace Crownmere;

/// <summary>What all clothes of one hero do together.</summary>
public sealed class UIHeroSkinBuff : XUI
{
    public UIHeroSkinBuff() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string heroId) => UIMgr.instance.ShowUI("HeroSkinBuffUI", JsonTree.Create("heroId", heroId));

    public override void OnShow(XEvent e)
    {
        var hero = e.ps.GetString("heroId");
        ShowSums(xWidget<XList>("list"), [hero], tellsOfNothing: true);
        xLabel("heroName").SetText(HeroController.NameOf(hero));
        xWidget<Sprite>("heroIcon")
            .SetSpriteName(HeroController.GetHeroSkinHeadIcon(ConfigManager.GetRow("hero", hero).GetString("icon"),
            Heroes.GetOwnHeroSkinId(hero)));
    }

    /// <summary>Fills a list with what the clothes of some heroes do: those that they wear, and all that they have.</summary>
    /// <param name="tellsOfNothing">Both parts stand there, also when there is nothing in them.</param>
    internal static void ShowSums(XList list, IReadOnlyCollection<string> heroes, bool tellsOfNothing = false)
    {
        var lines = new List<(string When, string Name, string Value)>();
        foreach (var (type, when) in new[] { (HeroController.WornBuffs, "itemUseAttribute"),
            (HeroController.LastBuff, "itemAktiveAttribute") })
        {
            var sum = new JsonTree();
            foreach (var hero in heroes)
                sum.AddNumberic(Heroes.GetOwnHeroCombineSkinBuff(hero, type));
            if (tellsOfNothing && sum.IsEmpty())
                lines.Add((Localization.Get(when), Localization.Get("hero_skin_none"), ""));
            lines.AddRange(sum.GetKeysArray().Select(key =>
                (Localization.Get(when), Localization.Get("buff_name_" + key),
                    $"+{XUtil.ToPercent(sum.GetFloat(key))}")));
        }
        if (lines.Count == 0)
            lines.Add(("", Localization.Get("hero_skin_none"), ""));
        list.Fill(lines, static (row, line) =>
        {
            row.GetWidget<Label>("when").SetText(line.When);
            row.GetWidget<Label>("name").SetText(line.Name);
            row.GetWidget<Label>("value").SetText(line.Value);
        });
    }
}

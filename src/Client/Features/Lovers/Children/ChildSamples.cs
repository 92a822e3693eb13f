/*
 * Opens the screens about children with sample data, by the names in Screens. Some entries choose
 * a place in the strip, some need a grown child without a spouse from the player's own list and go
 * through ForKnight, and the wedding entries get trees built by Partner, Couple and Wedding. These
 * trees are made anew for each call, so a sample can change its own.
 */
namespace Crownmere;

/// <summary>A house full of children, of whom some are grown, and the couples among them.</summary>
sealed class ChildSamples : ISamples
{
    /// <summary>
    /// The part of a name after the space tells variants of one screen apart.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["LoverChildUI"] = static () => Choose(2),
        ["LoverChildUI unnamed"] = static () => Choose(0),
        ["LoverChildUI grown"] = static () => Choose(5),
        ["LoverChildUI bed"] = static () => Choose(6),
        ["LoverChildMarriageUI"] = UILoverChildMarriage.Show,
        ["LoverChildMarriageUI married"] = static () =>
        {
            // The screen has to be shown before a tab on it can be chosen.
            UILoverChildMarriage.Show();
            Samples.Choose("LoverChildMarriageUI", "tab", "tab2");
        },
        ["LoverChildKnightUI"] = static () => ForKnight(static id => UILoverChildKnight.Show(id, null)),
        ["LoverChildStatUI"] = UILoverChildStat.Show,
        ["LoverChildMarriageListUI"] = UILoverChildMarriageList.Show,
        ["LoverChildProposeListUI"] = static () => ForKnight(UILoverChildProposeList.Show),
        ["LoverChildSelectMarriageUI"] = static () => ForKnight(UILoverChildSelectMarriage.Show),
        ["SelectMarriageItemUI"] = static () => ForKnight(static id => UISelectMarriageItem.Show(id, null)),
        ["SelectMarriageItemUI two"] = static () => ForKnight(static id => UISelectMarriageItem.Show(id, Partner())),
        ["ChildProposeAcceptUI"] = static () => UIChildProposeAccept.Show("GU_2_520"),
        ["ChildWeddingUI"] = static () => UIChildWedding.Show([Couple(), Couple()]),
        ["ChildWeddingBlessingUI"] = static () => UIChildWeddingBlessing.Show(Wedding()),
        ["ChildWeddingBlessingUI guest"] = static () =>
        {
            var wedding = Wedding();
            // Puts another id in place of the one from Couple, so the wedding is no longer that of
            // the player's own child.
            wedding.SetString("OffspringInfo.OffspringId", "GU_2_509_1");
            UIChildWeddingBlessing.Show(wedding);
        },
    };

    /// <summary>Shows something of the first grown child, unless all are married by now.</summary>
    static void ForKnight(Action<string> show)
    {
        // The first of the list is taken; with an empty list nothing opens.
        if (Lovers.GetNoMarriageChilds() is [var child, ..])
            show(child.GetString("OffspringId"));
    }

    /// <summary>
    /// The number is a position in the strip, counted from 0, and is passed on as the name of the
    /// tab.
    /// </summary>
    static void Choose(int bed)
    {
        UILoverChild.Show();
        Samples.Then("LoverChildUI", screen => screen.GetWidget<UICenterXListExtend>("Scroll View").SetTab($"{bed}"));
    }

    /// <summary>
    /// Both times are reckoned from Now, half an hour before and after, so a sample opened at any
    /// hour falls in the middle between them.
    /// </summary>
    static JsonTree Partner() => JsonTree.Create("OffspringId", "GU_2_520_9", "OffspringName", "Imogen", "OffspringType", "Knight_2",
        "model", "g7", "Gender", 2, "Level", 34, "Qual", 3, "o_p", "ARMY3", "o_s", "ATK", "parentName", "Tancred",
        "MarriageTime", Now - Span.Hour / 2, "w_e_t", Now + Span.Hour / 2);

    static JsonTree Couple()
    {
        // In a new city nobody has grown up yet.
        var child = Lovers.GetKnightChilds(0, 1) is [var grown, ..] ? grown.Clone() : Partner();
        // What is set from here on goes into the clone, not into the player's list. Without a
        // grown child both halves of the couple come from Partner, as two separate trees.
        child["CoupleInfo"] = Partner();
        child["parentName"] = Lord.lordName;
        // One of the gifts is taken.
        child["w_g_t"] = JsonTree.Create("1", 1);
        return child;
    }

    /// <summary>
    /// One blessing, a minute old, is already in the list.
    /// </summary>
    static JsonTree Wedding() => JsonTree.Create("OffspringInfo", Couple(), "blessingVal", 40, "blessingStatus", 0, "blessingList",
        new List<JsonTree> { JsonTree.Create("userName", "Isolde", "time", Now - 60, "reward", JsonTree.Create("RG1", 1)) });
}

/*
 * Lets the player mark stored imprints, adds up what they return and sends them off. UpdateBag
 * builds the list when the screen opens and after each answer; each click then changes m_chosen
 * and has UpdateMaterial add up again. m_chosen holds places in m_list, so the two must be renewed
 * together.
 */
namespace Crownmere;

/// <summary>Imprints of the store go into the fire here. The player chooses them one by one and sees what comes back.</summary>
public sealed class UIDragonImprintSmelting : XUI
{
    /// <summary>
    /// Places rather than imprints, because two copies of the same item and level are equal records
    /// and a set would keep only one.
    /// </summary>
    readonly HashSet<int> m_chosen = [];

    List<Imprint> m_list = [];

    public UIDragonImprintSmelting() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("DragonImprintSmeltingUI");

    public override void OnStart()
    {
        xButton("btnSmelt").SetListener(_ => Smelt());
        xButton("btnHelp").SetListener(static _ => UIRule.Show(-1, Localization.Get("dragonSignBack1"), "word_ruleDescription"));
    }

    public override void OnShow(XEvent e) => UpdateBag();

    /// <summary>What an imprint was cast and strengthened with.</summary>
    internal static JsonTree ValueOf(Imprint imprint)
    {
        var sum = new JsonTree();
        // An imprint at +3 returns the costs of levels 3, 2 and 1 and then that of its casting; at
        // +0 only the casting counts. A level without a row adds nothing.
        for (var lv = imprint.Lv; lv > 0; lv--)
            if (ConfigManager.GetConfig(DragonController.Reinforcements, $"{imprint.Item}.{lv}.1")?.GetSubJsonTree("need") is { } need)
                sum.AddNumberic(need);
        if (imprint.Row.GetSubJsonTree("need_item") is { } casting)
            sum.AddNumberic(casting);
        return sum;
    }

    void UpdateBag()
    {
        m_chosen.Clear();
        m_list = [.. Imprint.Stored().OrderByDescending(static imprint => imprint.Grade).ThenBy(static imprint => imprint.Pos)
            .ThenByDescending(static imprint => imprint.Lv)];
        xWidget<XList>("bag").Fill(m_list.Index(), (cell, entry) =>
        {
            entry.Item.ShowIn(cell.GetComponent<XZemViewBox>()!);
            Mark(isChosen: false);
            cell.SetListener(_ =>
            {
                // Remove succeeds if the entry was chosen, which makes this false and skips Add;
                // otherwise Add puts it in and gives true.
                var isChosen = !m_chosen.Remove(entry.Index) && m_chosen.Add(entry.Index);
                Mark(isChosen);
                UpdateMaterial();
            });

            void Mark(bool isChosen)
            {
                cell.GetElement("selected").SetActive(isChosen);
                cell.GetComponent<Widget>().SetGrey(isChosen);
            }
        });
        UpdateMaterial();
    }

    void UpdateMaterial()
    {
        var sum = new JsonTree();
        foreach (var place in m_chosen)
            sum.AddNumberic(ValueOf(m_list[place]));
        xLabel("hint").SetTextKey(m_chosen.Count > 0 ? "dragon_smelt_back" : "dragon_smelt_pick");
        xSubObject("btnSmelt").SetPossible(m_chosen.Count > 0);
        // Going through AllMaterials puts the rarest first, and what adds up to 0 is left out.
        xWidget<XList>("materials").Fill(Imprint.AllMaterials().Where(item => sum.GetInt(item) > 0), (cell, item) =>
        {
            var box = cell.GetComponent<XZemViewBox>()!;
            box.showCount = true;
            box.SetItem(item, sum.GetInt(item));
        });
    }

    void Smelt()
    {
        var counts = new JsonTree();
        // Equal copies are counted under one key: two of an item at +3 and one at +0 give
        // "item#3": 2 and "item#0": 1.
        foreach (var place in m_chosen)
            counts[m_list[place].Key] = counts.GetInt(m_list[place].Key) + 1;
        if (counts.IsEmpty())
            return;
        Dragon.CleanImprint(counts, _ => UpdateBag());
    }
}

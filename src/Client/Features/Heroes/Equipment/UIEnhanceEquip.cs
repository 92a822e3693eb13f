/*
 * Lets the player choose food for a worn piece, previews the result and sends the choice.
 * UpdateData builds the list of food and clears the choice; taps reach AddEquip, directly or
 * through UISelectItems, and it alone changes a count, then redraws. Enhance checks and sends, and
 * the reply leads back to UpdateData. The TempId of a food ties the parts together: it is the key
 * of the choice and of the automatic plan, so it must be unique within the list.
 */
namespace Crownmere;

/// <summary>Lets a worn piece learn from stones and from other pieces. What the player has chosen shows before he pays.</summary>
public sealed partial class UIEnhanceEquip : XUI
{
    /// <summary>
    /// Chosen pieces of this quality or above make Enhance ask first, unless the player has muted
    /// the question.
    /// </summary>
    const int Precious = 5;
    const ZemShopController.EUseDiamondTipFlag Melting = ZemShopController.EUseDiamondTipFlag.HERO_EQUIP_UPGRADE_CONTAINS_Q5;

    string m_heroId = "";
    int m_pos;

    /// <summary>Under the number of each kind of food: how many of it are chosen.</summary>
    readonly Dictionary<int, int> m_selecetEquipList = []; // sic

    List<Equip> m_equipList = [];
    JsonTree m_equip = JsonTree.Empty;

    public UIEnhanceEquip() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    JsonTree Kind => ConfigManager.GetRow("hero_eq", m_equip.GetString("id"));

    int Level => HeroController.GetHeroEquipLv(m_equip);

    bool m_cur_level_is_max => Level >= HeroGear.LastLevel(Kind);

    /// <summary>What all that is chosen makes of the piece.</summary>
    HeroGear.Growth Preview => HeroGear.Feed(Kind, m_equip.GetInt("exp"), m_equipList.Sum(food => Chosen(food) * food.TotalExp));

    public static void Show(string hero_id, int pos) =>
        UIMgr.instance.ShowUI("EnhanceEquipUI", JsonTree.Create("hero_id", hero_id, "pos", pos));

    public override void OnStart()
    {
        xButton("AutoBtn").SetListener(_ => AotuSelectEquips());
        xButton("ChangeBtn").SetListener(_ => Enhance());
    }

    public override void OnShow(XEvent e)
    {
        (m_heroId, m_pos) = (e.ps.GetString("hero_id"), e.ps.GetInt("pos"));
        UpdateData();
    }

    /// <summary>Begins anew with all that the bag holds now.</summary>
    void UpdateData()
    {
        // With nothing worn in the place an empty tree stands in, so the getters needn't deal with
        // null.
        m_equip = Heroes.GetHeroEquip(m_heroId, m_pos) ?? JsonTree.Empty;
        // Numbers are given out anew below, so an old choice could point to some other food.
        m_selecetEquipList.Clear();
        // Stones come first, those that teach least in front, and are numbered from 0.
        m_equipList = [.. Bag.GetBagItemsByType(enItemType.EQ_EXP).OrderBy(static stone => stone.GetInt("effect.eq_exp"))
            .Select(static (stone, i) => new Equip(i, stone.GetString("id"), "", stone.GetInt("effect.eq_exp"),
                Bag.GetItemCount(stone.GetString("id")), stone))];
        // The count of stones is passed on so that the numbers of the piles can follow theirs.
        m_equipList.AddRange(Bag.EquipClassified(m_equipList.Count));
        var list = xWidget<XScrollList>("equip_list");
        list.m_cb = (i, box, _) => ShowFood(box, m_equipList[i]);
        list.Resize(m_equipList.Count);
        xWidget<EmptyState>("nothing").Show(m_equipList.Count == 0);
        Refresh();
    }

    int Chosen(Equip food) => m_selecetEquipList.GetValueOrDefault(food.TempId);

    /// <summary>Chooses more or less of something.</summary>
    void AddEquip(Equip food, int count, bool show_tip)
    {
        // Neither less than none nor more than there are: with 3 of 5 chosen, adding 4 gives 5,
        // and only 2 count as gained.
        var chosen = Math.Clamp(Chosen(food) + count, 0, food.Count);
        // This must come before the new count is stored, because Chosen reads the stored one.
        var gained = (chosen - Chosen(food)) * food.TotalExp;
        m_selecetEquipList[food.TempId] = chosen;
        if (show_tip && gained != 0)
            UIMgr.instance.ShowMessage($"{Localization.Get("Hero_inten_equi8")}{gained:+#,0;-#,0}");
        xWidget<XScrollList>("equip_list").UpdateAllShowElement();
        Refresh();
    }

    void OnFood(Equip food)
    {
        if (m_cur_level_is_max)
            UIMgr.instance.ShowMessage("msg_code_118");
        else if (food.Count < 2)
            AddEquip(food, 1, true);
        else
            Ask(food, Math.Max(1, Chosen(food)));
    }

    void OnLess(Equip food)
    {
        // The last one is taken off at once; with more chosen the player is asked how many shall
        // remain.
        if (Chosen(food) < 2)
            AddEquip(food, -1, true);
        else
            Ask(food, Chosen(food));
    }

    void Ask(Equip food, int count)
    {
        // The answer is the new total, while AddEquip wants the difference: 9 chosen and an answer
        // of 4 give -5.
        UIEventCallback choose = answer => AddEquip(food, answer.GetInt("itemSelectNums") - Chosen(food), true);
        UISelectItems.Show(JsonTree.Create("itemId", food.Id, "itemMaxNums", food.Count, "itemSelectNums", count,
            "TotalExp", food.TotalExp, "cb", choose));
    }

    /// <summary>Chooses what fills the level that has begun, the least precious first, and nothing that a hero would rather wear.</summary>
    void AotuSelectEquips() // sic
    {
        // The preview already counts what is chosen, so the plan only has to fill what is still
        // missing.
        var (growth, needless, sum) = (Preview, Heroes.CountNeedlessGear(), 0);
        // Stones have an empty Uid, which isn't among the needless piles, so their whole count is
        // free. Of a pile, only what no hero would rather wear is: with 7 pieces, 5 of them
        // needless and 1 already chosen, 4 are left. Food that teaches nothing or has none left is
        // kept out of the plan.
        var plan = SupplyPlan.For(growth.IsFull ? 0 : growth.Need - growth.Exp, [.. m_equipList.Where(static food => food.TotalExp > 0)
            .Select(food => ($"{food.TempId}", (long)food.TotalExp, (long)needless.GetValueOrDefault(food.Uid, food.Count) - Chosen(food)))
            .Where(static food => food.Item3 > 0)]);
        foreach (var food in m_equipList)
            if (plan.TryGetValue($"{food.TempId}", out var count))
            {
                // Each step keeps quiet, so that one message can name the whole sum at the end.
                AddEquip(food, (int)count, false);
                sum += (int)count * food.TotalExp;
            }
        UIMgr.instance.ShowMessage(sum == 0 ? "msg_code_202" : $"{Localization.Get("Hero_inten_equi8")}+{XUtil.ToFormatString(sum, 1)}");
    }

    void Enhance()
    {
        // Checks go from an empty choice to the price and then to precious pieces, so the player
        // is asked to confirm only what he can pay for.
        var chosen = m_equipList.FindAll(food => Chosen(food) > 0);
        if (chosen.Count == 0)
            UIMgr.instance.ShowMessage("err_code_no_exp");
        else if (Lord.M < Preview.Cost)
            UIMgr.instance.ShowMessage(Localization.Get("mail_function_365", Localization.Get("item_name_M")));
        else if (chosen.Exists(static food => food.Uid != "" && food.Item.GetInt("quality") >= Precious)
            && !ZemShopController.IsMuted(Melting))
            UIPromptCheckBox.Show(Localization.Get("msg_continue_equipe"), Melting, _ => Send());
        else
            Send();

        // The request takes two trees: pieces under their pile, stones under their item. Each name
        // function gives an empty string for the other sort, and Counts leaves those out.
        void Send() => Heroes.HeroEquipUpLv(m_heroId, m_pos, Counts(static food => food.Uid),
            Counts(static food => food.Uid == "" ? food.Id : ""), _ =>
        {
            UIMgr.instance.PlaySound("sound/building_UP_public", OtherManager.Voice_Sound);
            UIMgr.instance.PlayFX(xWidget<Widget>("piece"), "ui/zhanli", 1);
            UIMgr.instance.ShowMessage("success");
            // HeroController has stored the new piece and bag before it calls back, so reading
            // them again here shows the result and drops the spent choice.
            UpdateData();
        });

        JsonTree Counts(Func<Equip, string> name)
        {
            var counts = new JsonTree();
            foreach (var food in chosen.Where(food => name(food) != ""))
                counts[name(food)] = Chosen(food);
            return counts;
        }
    }
}

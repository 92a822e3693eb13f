/*
 * Runs the digging screen: OnToggle chooses a ground, Dig checks the hoes and asks the server, and
 * the answer goes to Spin for a single dig or to the list of finds for many. requestDigTreasure
 * stores the answer in the player's data before it calls back, so Data is up to date when the
 * callbacks run. m_ground decides which data, hoe, prize and table are used. m_canDig is the lock
 * that is held while Spin runs; closing, changing ground and digging heed it.
 */
using System.Collections;

namespace Crownmere;

/// <summary>Digging for treasure: a dig turns up five pictures, and the more of them are alike, the better the find.</summary>
public sealed class UIDigTreasure : XUI
{
    /// <summary>
    /// A cell turns 20 times at 0.05 s, so about every second one more comes to rest.
    /// </summary>
    const int TurnsOfCell = 20, Alike = 3;
    const float Turn = 0.05f, Rest = 0.5f, Reading = 1, Great = 1.2f, Leap = 0.3f;

    /// <summary>The choices of many digs, by their names among the rules, with how many each is if these don't say.</summary>
    static readonly (string Text, string Rule, int Count)[] s_many =
        [("digTen", "1", 10), ("dig_fifty", "50", 50), ("dig_hundred", "100", 100)];

    /// <summary>
    /// Place has to match the branch that requestDigTreasure writes to: "advanced" for the hoe
    /// HOE1, "default" otherwise.
    /// </summary>
    static readonly Ground s_common = new("default", "HOE", "D", "word_INDIAN_ARROWHEADS", "ALCHEMY_play_event1", "mineral"),
        s_golden = new("advanced", "HOE1", "D_RED", "gaojiwabao", "goldGetTruheRule", "mineral_hight");

    Ground m_ground = s_common;
    List<string> m_pictures = [];
    Routine? m_spin;
    /// <summary>
    /// False while Spin runs and after OnClose; OnToggle sets it again when it accepts a ground.
    /// </summary>
    bool m_canDig = true;
    int m_many = 10;

    public UIDigTreasure() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>What differs between the two grounds.</summary>
    /// <param name="Place">Its part of the treasure's data.</param>
    /// <param name="Prize">In what the great treasure is paid.</param>
    /// <param name="Table">What can be found.</param>
    sealed record Ground(string Place, string Hoe, string Prize, string Title, string Rules, string Table);

    static bool IsGoldenOpen => Features.CheckFeatureIsUnlock("MINERAL_HIGHT");

    JsonTree Data => Player.GetTree($"{ZemActivityController.Treasure}.{m_ground.Place}");

    /// <param name="tab">"2" for the golden ground.</param>
    public static void Show(string tab) =>
        Activities.requestTreasureData(_ => UIMgr.instance.ShowUI("DigTreasureUI", JsonTree.Create("tab", tab)));

    public override void OnStart()
    {
        xWidget<UIToggleEx>("Toggle").SetListener(OnToggle);
        xButton("rule").SetListener(_ => UIRule.Show(0, Localization.Get(m_ground.Rules), "word_ruleDescription"));
        xButton("store").SetListener(static _ => UIMineralHeightStore.Show());
        xButton("Close").SetListener(_ =>
        {
            if (m_canDig)
                CloseUI();
        });
        xButton("digOne").SetListener(_ => DigOnce());
        xButton("digMany").SetListener(_ => DigMany());
        // A dig stores just one ground's branch, so the branches are listened to as well as the
        // whole. Whichever changes, UpdateJackPort reads the pot of the ground on screen.
        Player.SetPropertyChangeEventListener(ZemActivityController.Treasure, this, _ => UpdateJackPort());
        foreach (var ground in (Ground[])[s_common, s_golden])
            Player.SetPropertyChangeEventListener($"{ZemActivityController.Treasure}.{ground.Place}", this, _ => UpdateJackPort());
    }

    /// <summary>
    /// If the golden ground is locked, a wish for tab "2" ends in the tip and tab "1".
    /// </summary>
    public override void OnShow(XEvent e)
    {
        var isGolden = e.ps.GetString("tab") == "2";
        xSubObject("Toggle/2").SetPossible(IsGoldenOpen);
        if (isGolden && !IsGoldenOpen)
            UIMgr.instance.ShowMessage(Features.GetUnlockTip("MINERAL_HIGHT"));
        xWidget<UIToggleEx>("Toggle").SetTab(isGolden && IsGoldenOpen ? "2" : "1", true);
    }

    public override void OnClose(XEvent e)
    {
        // Stopped before the reset, as Spin would otherwise go on changing pictures and unlock the
        // buttons at its end. The lock stays on after closing; OnToggle lifts it at the next
        // opening, provided m_spin is null or Done.
        StopRoutine(m_spin);
        SetDigBtnState(false);
        CloseAllEffect();
    }

    /// <summary>Nobody leaves before he has seen what he found.</summary>
    public override void OnEscape()
    {
        if (m_canDig)
            base.OnEscape();
    }

    static JsonTree Costs => ConfigManager.rules.GetTree("mineral_cost");

    /// <summary>
    /// A refused choice puts the toggle back on m_ground and changes nothing else. An accepted one
    /// sets m_ground first, because OfferManyDigs and UpdateUI read it.
    /// </summary>
    void OnToggle()
    {
        var toggle = xWidget<UIToggleEx>("Toggle");
        var ground = toggle.currentTab?.gameObject.Name == "2" ? s_golden : s_common;
        // The pictures that still turn are those of the other ground.
        if (!m_canDig && m_spin is { Done: false } || ground == s_golden && !IsGoldenOpen)
        {
            if (ground != m_ground)
                toggle.SetTab(m_ground == s_golden ? "2" : "1", false);
            // With m_canDig true a spin can't be the cause, so it is the locked ground that needs
            // explaining.
            if (m_canDig)
                UIMgr.instance.ShowMessage(Features.GetUnlockTip("MINERAL_HIGHT"));
            return;
        }
        m_ground = ground;
        // The table is nested, with finds inside kinds. Distinct keeps a picture shared by several
        // finds from coming up more often in the spin.
        m_pictures = [.. ConfigManager.GetTable(ground.Table).Values.OfType<JsonTree>()
            .SelectMany(static kind => kind.Values.OfType<JsonTree>()).Select(static find => find.GetString("picture_key")).Distinct()];
        SetDigBtnState(true);
        OfferManyDigs();
        UpdateUI();
    }

    /// <summary>Each ground begins with the first choice.</summary>
    void OfferManyDigs() =>
        xWidget<XDropList>("count").SetInfo(s_many, static choice => (choice["cell"] as GameObject).GetWidget<Label>("name")
            .SetTextKey((((string Text, string, int))choice["data"]!).Text), choice =>
            {
                // The cast must name the exact tuple type of s_many: another shape still compiles,
                // but throws when unboxed.
                var (text, rule, count) = ((string, string, int))choice["data"]!;
                m_many = Costs.GetInt(rule, count);
                xLabel("count/value").SetTextKey(text);
                xLabel("digMany/Label").SetText(Localization.Get("dig_many", m_many));
                xWidget<PriceTag>("digMany").Show(m_ground.Hoe, m_many);
            });

    void UpdateUI()
    {
        xLabel("title").SetTextKey(m_ground.Title);
        xWidget<XItemValueAdd>("hoes").setItemId(m_ground.Hoe);
        xWidget<XItemValueAdd>("money").setItemId("D");
        xWidget<XItemValueAdd>("reds").setItemId("D_RED");
        xSubObject("reds").SetActive(m_ground == s_golden);
        xSubObject("purses").LayRow(gap: 10);
        xWidget<PriceTag>("digOne").Show(m_ground.Hoe, 1);
        xSubObject("store").SetActive(m_ground == s_golden);
        xWidget<Sprite>("great/icon").SetSpriteName(ZemItemController.GetItemIcon(m_ground.Prize));
        UpdateJackPort();
        UpdateWinners();
        CloseAllEffect();
        // Cells past the end of the list become holes: three names leave the fourth and fifth as
        // "dig_hole".
        var last = Data.GetStringList("lastIconIdAry");
        for (var i = 0; i < EventSizes.DigCells; i++)
            ShowPicture(i, i < last.Count ? last[i] : "dig_hole");
    }

    void UpdateJackPort() => xLabel("great/value").SetText(XUtil.ToFormatString(Data.GetInt64("jackPot"), 1));

    void UpdateWinners()
    {
        xWidget<XList>("winners").Fill(Data.GetSubJsonTreeList("playInfo"), (row, win) =>
        {
            row.GetWidget<XLordHeadIcon>("head").SetHead2(win.GetString("head"), win.GetString("playId"), win.GetInt("p_head"),
                win.GetString("headBox"), win.GetString("lordShow"));
            row.GetWidget<Label>("name").SetText(XPlayerName.WithTag(win.GetString("playUnionName"), win.GetString("userName")));
            row.GetWidget<Label>("time").SetText(ZemUnionController.GetTimeStr(win.GetInt("playWinTime")));
            row.GetWidget<Label>("amount").SetText(XUtil.ToFormatString(win.GetInt64("playWinAmount"), 1));
            row.GetWidget<Sprite>("prize").SetSpriteName(ZemItemController.GetItemIcon(m_ground.Prize));
        });
    }

    void SetDigBtnState(bool isReady)
    {
        m_canDig = isReady;
        foreach (var name in (ReadOnlySpan<string>)["digOne", "digMany"])
            xSubObject(name).SetPossible(isReady);
        xWidget<XItemValueAdd>("hoes").canClick = xWidget<XItemValueAdd>("money").canClick = isReady;
    }

    /// <summary>
    /// Locks before the routine starts, since Spin lifts the lock at its end.
    /// </summary>
    void DigOnce() => Dig(1, dig =>
    {
        SetDigBtnState(false);
        m_spin = StartRoutine(Spin(dig));
    });

    void DigMany() => Dig(m_many, dig =>
    {
        // The answer is already in Data, so this redraws pot, winners and pictures even if no
        // finds came with it.
        UpdateUI();
        if (dig.GetSubJsonTreeList("winIconAry_list") is not { Count: > 0 } turns)
            return;
        // An "item" tree covers its whole row, not one turn: a row with num 3 and 30 of something
        // adds 30, not 90. The callback ignores its type, so the sum shows whichever button closes
        // the list.
        var all = new JsonTree();
        turns.ForEach(turn => all.AddNumberic(turn.GetTree("item")));
        UIDigTreasureShowItem.ShowUI(dig, "digMore", "word_ok", _ => UIShowItemFrame.ShowUI(all));
    });

    /// <summary>
    /// Clears the marks of the last dig, then takes one of three ways: with enough hoes it asks the
    /// server, a hoe without a row in "item_sell" gives a message, and any other can be bought.
    /// With 7 hoes for 10 digs, ShowMissing gets 10, not the gap of 3.
    /// </summary>
    void Dig(int count, UIEventCallback then)
    {
        CloseAllEffect();
        if (!m_canDig)
            return;
        if (Bag.GetItemCount(m_ground.Hoe) >= count)
        {
            UIMgr.instance.PlaySound("sound/sound_slot_1", OtherManager.Voice_Sound);
            Activities.requestDigTreasure(m_ground.Hoe, count, WhileOpen(then));
        }
        else if (ConfigManager.GetConfig("item_sell", m_ground.Hoe) is null)
            UIMgr.instance.ShowMessage("no_enough_item");
        else
            UIBuyItems.ShowMissing(m_ground.Hoe, count);
    }

    /// <summary>The pictures turn, and come to rest one after the other.</summary>
    IEnumerator Spin(JsonTree dig)
    {
        var found = dig.GetStringList("lastIconIdAry");
        // Cells below resting stand still while the others turn. After 20 turns one more is fixed,
        // so the first cell rests first and the last one turns through all the rounds.
        for (var resting = 0; resting < EventSizes.DigCells; resting++)
        {
            for (var turn = 0; turn < TurnsOfCell; turn++)
            {
                // Without pictures nothing turns and Pick isn't called on an empty list, but the
                // waits still run.
                for (var i = resting; i < EventSizes.DigCells && m_pictures.Count > 0; i++)
                    ShowPicture(i, GlobalManager.random.Pick(m_pictures));
                yield return new WaitSeconds(Turn);
            }
            // What the server doesn't name stays as luck has left it.
            if (resting >= found.Count || found[resting] == "")
                continue;
            ShowPicture(resting, found[resting]);
            UIMgr.ShowUIWidgetScaleAnimation(xSubObject($"cell{resting + 1}"), Great, Leap);
            UIMgr.instance.PlaySound("sound/sound_slot_2", OtherManager.Voice_Sound);
        }
        yield return new WaitSeconds(Rest);
        ShowSelectResultEffect(found, dig.GetString("winPicture"));
        if (dig.GetInt("isWinBig") == 1)
        {
            xSubObject("fireworks").SetActive(true);
            UIMgr.instance.PlaySound("sound/sound_slot_4", OtherManager.Voice_Sound);
            // Data has held the new winner since the answer came; the list waits for the pictures
            // so as not to give the result away.
            UpdateWinners();
        }
        yield return new WaitSeconds(Reading);
        // Unlocked before the reward screens, so a dig without items also ends with the buttons
        // ready.
        SetDigBtnState(true);
        if (dig.GetSubJsonTreeList("winIconAry_list") is [var first, ..] && first.GetSubJsonTree("item") is { Count: > 0 } items)
            UISpecialReward.ShowUI(items, _ => UITaskReward.Show(items, null));
    }

    /// <summary>What lies there three times or more shines.</summary>
    void ShowSelectResultEffect(List<string> found, string winner)
    {
        // MaxBy gives null when there are no pictures, and null >= Alike is false, so nothing
        // shines. For A, A, B, A, C the best is A with three, and cells 1, 2 and 4 shine.
        var best = found.GroupBy(static picture => picture).MaxBy(static same => same.Count());
        var isFind = best?.Count() >= Alike;
        foreach (var (i, picture) in found.Take(EventSizes.DigCells).Index())
        {
            xSubObject($"cell{i + 1}/shine").SetActive(isFind && picture == best!.Key);
            // Doesn't depend on isFind: the picture that the server names as winner grows to 1.2
            // in 0.1 s even if fewer than three are alike.
            if (picture == winner)
                TweenScale.Begin(xSubObject($"cell{i + 1}/picture"), Turn * 2, new(Great, Great, 1));
        }
        if (isFind)
            UIMgr.instance.PlaySound("sound/sound_slot_3", OtherManager.Voice_Sound);
    }

    /// <summary>
    /// Counts cells from 0, while the widgets are named from 1: cell 0 is "cell1".
    /// </summary>
    void ShowPicture(int cell, string picture) => xWidget<Sprite>($"cell{cell + 1}/picture").SetSpriteName(picture);

    /// <summary>
    /// Undoes what Spin and ShowSelectResultEffect leave behind. A new effect has to be reset here
    /// too, or it stays on for the next dig.
    /// </summary>
    void CloseAllEffect()
    {
        xSubObject("fireworks").SetActive(false);
        for (var i = 1; i <= EventSizes.DigCells; i++)
        {
            xSubObject($"cell{i}/shine").SetActive(false);
            xSubObject($"cell{i}/picture").LocalScale = Vector3.One;
        }
    }
}

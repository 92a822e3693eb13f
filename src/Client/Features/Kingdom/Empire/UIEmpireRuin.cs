/*
 * Lists the parts of the empire as cards from a table and opens the screen behind each. Show asks
 * the server first but doesn't use the reply itself, since the page reads its state from WorldMap.
 * OnShow fills the cards through UpdateList, which also runs again when the countdown on the war's
 * card ends. It also offers the way out to a lord who is on the empire's map.
 */
namespace Crownmere;

/// <summary>The front page of the empire: the war, the great emperors, the store and the rankings.</summary>
public sealed class UIEmpireRuin : XUI
{
    const string War = "1", Admiration = "2";

    string empire_id = "";

    public UIEmpireRuin() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>Asks how far the war is, and shows the page.</summary>
    public static void Show() => ZemActivityController.EmpireInfoView(static _ => UIMgr.instance.ShowUI("EmpireRuinUI"));

    public override void OnStart()
    {
        xButton("btn_return").SetListener(_ => StartRoutine(Buffs.CheckTip(_ => UIMgr.instance.ShowMessageBox("holycity_57",
            MessageBoxMode.CUSTOM_CLOSE, [Localization.Get("holycity_56")], answer =>
            {
                // Only button 1 leaves the empire; with another answer the page stays open and the
                // lord stays where he is.
                if (answer.GetInt("btnIndex") != 1)
                    return;
                WorldMap.MoveOutEmpire();
                CloseUI();
            }))));
    }

    public override void OnShow(XEvent e)
    {
        // Kept for the clicks, which hand it to the admiration and the rankings.
        empire_id = WorldMap.GetEmpireId();
        var isThere = GlobalManager.is_lord_in_empire_map && WorldMap.IsOpenEmpire();
        xSubObject("btn_return").SetActive(isThere);
        xSubObject("page").ShowFoot(isThere);
        UpdateList();
        this.FitToList();
    }

    void UpdateList()
    {
        var cards = ConfigManager.GetTable("empire_activity");
        xWidget<XList>("list").Fill(cards.GetKeys(), (card, id) =>
        {
            card.Name = id;
            card.GetWidget<Sprite>("tex").SetSpriteName(cards.GetString(id + ".bg"));
            card.GetWidget<Label>("label_title").SetTextKey(cards.GetString(id + ".title"));
            card.GetWidget<Label>("label_des").SetTextKey(cards.GetString(id + ".desc"));
            card.GetElement("ContainerRemainTime").SetActive(id == War);
            // The end of the countdown fills all cards again and not just this one, because a new
            // stage of the war can also open or close the admiration.
            if (id == War)
                EmpirePhase.Now.Show(card.GetElement("ContainerRemainTime"), UpdateList);
            var isOpen = id != Admiration || MayAdmire;
            // Both the look and the button are set for open and closed cards alike, since this
            // runs again on the same list and a closed card must be able to open.
            card.GetComponent<Widget>().SetGrey(!isOpen);
            var button = card.GetComponent<Button>()!;
            button.IsEnabled = isOpen;
            button.SetListener(_ => ClickItem(id));
        });
    }

    /// <summary>Emperors are admired between two wars, and not before there has been one.</summary>
    static bool MayAdmire
    {
        get
        {
            var pre = WorldMap.GetEmpirePreTime();
            var start = WorldMap.GetEmpireStartTime();
            var end = WorldMap.GetEmpireEndTime();
            // With a bound of 2 or more and times of 100 for the preparation, 200 for the start
            // and 700 for the end, 50 allows it, 150 and 300 don't, and 700 does again. With a
            // bound of 1 the war must have started and the end must be 0. Lower bounds never allow
            // it.
            return WorldMap.GetEmpireBound() switch
            {
                1 => start <= Now && end == 0,
                >= 2 => Now < start ? Now < pre : Now >= end,
                _ => false,
            };
        }
    }

    /// <summary>
    /// The ids are the keys of the table empire_activity. A new row there also needs a branch here,
    /// or its card does nothing when clicked.
    /// </summary>
    void ClickItem(string id)
    {
        if (id == War)
            UIEmpireWar.Show();
        else if (id == Admiration)
            UIEmpireAdmire.Show(empire_id);
        else if (id == "3")
            UIEmpireStore.Show();
        else if (id == "4")
            UIEmpireRankMain.Show(empire_id);
    }
}

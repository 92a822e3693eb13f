/*
 * Shows the chests of the workshop and leads a tap to the next step: a hint, collecting what is
 * done, or the detail window. UpdateUI asks the server through City, which stores the slots with
 * the player before it calls back, and ShowChest then derives the looks from id and end_time. The
 * end of a countdown and a collected chest both call UpdateUI again, and UIAlchemyDetail reaches
 * it by name.
 */
namespace Crownmere;

/// <summary>The alchemist's workshop: three chests for essences, of which one matures at a time.</summary>
public sealed class UIAlchemy : XUI
{
    const int Chests = 3;

    public UIAlchemy() => (m_modal, m_isNeedGoBack) = (MODAL_TYPE.MODAL_WITH_DARK, true);

    public static void Show()
    {
        if (Features.CheckFeatureIsUnlock(EnumBuildName.TransormLab))
            UIMgr.instance.ShowUI("AlchemyUI");
        else
            Features.ShowUnlockTip(EnumBuildName.TransormLab, false);
    }

    /// <summary>Seconds in which an essence matures.</summary>
    public static int ChangeTime(string essence) => ConfigManager.GetRow("tolvar_lair_de", essence).GetInt("change_time");

    public override void OnStart()
    {
        xButton("ruleBtn").SetListener(static _ =>
            UIMgr.instance.ShowMessageBox("alchemy_9", MessageBoxMode.OK, tip: "word_ruleDescription"));
        xButton("btn_record").SetListener(static _ => UIAlchemyRecord.ShowUI());
        xButton("notice").SetListener(static _ => UIFunctionButton.OpenWindow("WORLD_MAP", null));
    }

    public override void OnShow(XEvent e) => UpdateUI();

    /// <summary>Asks the server and shows everything anew. Others call this by its name.</summary>
    public void UpdateUI() => City.GetAlchemyView(WhileOpen(_ =>
    {
        var slots = City.GetAlchemyData();
        xWidget<XList>("chests").Fill(Enumerable.Range(1, Chests),
            (chest, place) => ShowChest(chest, place, slots.GetSubJsonTree($"{place}")));
    }));

    void ShowChest(GameObject chest, int place, JsonTree? slot)
    {
        // A missing slot counts as empty, and an end_time of 0 means not yet begun. With end 1000
        // the essence is maturing at 940 and ready from 1000 on.
        var (essence, end) = (slot?.GetString("id") ?? "", slot?.GetInt("end_time") ?? 0);
        var isEmpty = essence == "";
        var isMaturing = end > Now;
        var isReady = end > 0 && end <= Now;
        chest.GetWidget<Sprite>("bg").SetSpriteName(isMaturing || isReady ? "item_chest_magic" : "item_OpenChest_Magic");
        // A glance shows which chest to open: while one is ready, those that wait hide what they hold.
        chest.GetElement("essence").SetActive(isReady || !isEmpty && !isMaturing && !City.IsCanGetAlchemy());
        if (!isEmpty)
            chest.GetElement("essence").GetComponent<Sprite>().SetSpriteName(ZemItemController.GetItemIcon(essence));
        // Points to a chest that can be begun: filled, not started, and no slot at work.
        chest.GetElement("arrow").SetActive(!isEmpty && end == 0 && City.GetOnChangeAlchemyData() is null);
        chest.GetWidget<Label>("tip").SetTextKey(isEmpty ? "alchemy_empty" : isReady ? "word_receive" : "item_name_" + essence);
        var time = chest.GetWidget<XCountdown>("countdown");
        // Stopped first, or a countdown still running from the last showing could write over the
        // text set below.
        time.StopCountDown();
        time.Label.SetText(isEmpty || isReady
            ? ""
            : XCountdown.GetTimeString(ChangeTime(essence)));
        if (isMaturing)
            time.StartCountdown(end - Now, UpdateUI, false);
        // The tap acts on the state captured here. slot can't be null in the last branch, since a
        // missing slot is empty.
        chest.SetListener(_ =>
        {
            if (isEmpty)
                UIMgr.instance.ShowMessage("alchemy_1");
            else if (isReady)
                City.GetAlchemy(place, UpdateUI);
            else
                UIAlchemyDetail.Show(place, slot!);
        });
    }
}

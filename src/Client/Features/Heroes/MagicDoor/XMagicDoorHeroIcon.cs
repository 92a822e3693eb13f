/*
 * Draws one place of the magic door and handles taps on it. Assigning data is what drives it: the
 * setter calls UpdateUI, which picks the control for the state, the hero's head and the clock.
 * When the clock runs out it assigns fresh data, and so the place draws itself again. Taps lead on
 * to choosing a hero, unlocking, ending the rest for a price, or taking the hero out.
 */
namespace Crownmere;

/// <summary>One place in the magic door. It shows what is there, and a tap does what can be done with it.</summary>
public sealed class XMagicDoorHeroIcon : XUIBehaviour
{
    const string EmptyFrame = "hero_quality_border_0";

    /// <summary>Controls that stand for the states of a place, and the texts below them.</summary>
    static readonly (string State, string Control, string Text)[] s_controls =
    [
        (MagicDoorController.S_LAN_TYPE_LOCK, "btn_lock", "magicGate_closed"),
        (MagicDoorController.S_LAN_TYPE_UNLOCK, "btn_unlock", "magicGate_next"),
        (MagicDoorController.S_LAN_TYPE_NO_HERO, "btn_add", "magicGate_free"),
    ];

    /// <summary>The place, as <see cref="MagicDoorController.GetLanInfoById"/> gives it.</summary>
    public JsonTree data
    {
        get;
        set
        {
            // The initial empty tree goes straight into the field without running this setter, so
            // UpdateUI first runs on a real assignment.
            field = value;
            UpdateUI();
        }
    } = JsonTree.Empty;

    string Slot => data.GetString(MagicDoorController.LAN_ID);

    XHeroHead Head => gameObject.GetWidget<XHeroHead>("vb");

    /// <summary>How long the place still rests.</summary>
    int Rest => (int)(data.GetInt64("time") - Now);

    public override void OnStart()
    {
        gameObject.GetWidget<Button>("btn_lock").SetListener(static _ => UIMgr.instance.ShowMessage("msg_magicGate_tips_1"));
        gameObject.GetWidget<Button>("btn_unlock").SetListener(static _ => MagicDoor.UnlockLan("RUNE"));
        gameObject.GetWidget<Button>("btn_add").SetListener(_ => Choose());
    }

    public void UpdateUI()
    {
        gameObject.Name = Slot;
        var state = data.GetString("type");
        foreach (var (kind, control, _) in s_controls)
            gameObject.GetElement(control).SetActive(kind == state);
        // A state outside the table makes Find return a default tuple, whose Text is null. Below,
        // null therefore means that none of the three controls applies and a hero may stand here.
        var text = Array.Find(s_controls, one => one.State == state).Text;
        gameObject.GetWidget<Label>("does").SetText(text is null ? "" : Localization.Get(text));

        // Rest is read once, so head, clock and error check agree. If "time" lies 60 seconds ahead
        // of Now, no hero is looked up and the clock starts at 60; at 0 or below the place no
        // longer rests.
        var (rest, id) = (Rest, data.GetString("id"));
        var hero = text is null && rest < 1 ? Heroes.GetHeroByID(id) : null;
        // An id in a place that still rests is no error, since the hero is deliberately not looked
        // up then.
        if (hero is null && id != "" && rest < 1)
            GlobalManager.LogError("error hero is not own in XMagicDoorHeroIcon " + id);
        SetHeroInfo(hero);

        gameObject.GetElement("rest").SetActive(rest > 0);
        var clock = gameObject.GetWidget<XCountdown>("label_countDown");
        if (rest > 0)
            clock?.StartCountdown(rest, XCountdown.GetModeBySeconds(rest), () => data = MagicDoor.GetLanInfoById(Slot), false);
        else
            clock?.StopCountDown();
        // Set again at each drawing, because the listener captures the id that was current then.
        Head.gameObject.SetListener(_ => OnHead(id));
    }

    public void SetHeroInfo(JsonTree? hero)
    {
        if (hero is null)
            Head.Clear(false);
        else
            Head.SetHead(hero, true, true, "", true, true, true);
        // All places look alike; only the frame says how good the hero is.
        Head.Bg?.ClearTexture();
        Head.Bg?.SetTextureBySpriteName(EmptyFrame);
        gameObject.GetElement("Container_maxLv")
            .SetActive(hero is not null && hero.GetInt("lv") >= HeroController.GetHeroMaxGradeQualityStarLevel(hero));
    }

    void Choose()
    {
        // The selection opens only if there is someone to choose; otherwise the player gets a
        // message.
        if (UIHeroSelect.Candidates().Count > 0)
            UIHeroSelect.Show(data);
        else
            UIMgr.instance.ShowMessage("choose_hero_tip1");
    }

    void OnHead(string hero)
    {
        // Counted anew at the tap, since time has passed since the drawing and the price depends
        // on the seconds left.
        var rest = Rest;
        if (rest > 0)
            Shop.Confirm([("D", ZemItemController.GetNeedDiamond("T", rest))], "msg_magicGate_tips_4", "",
                () => MagicDoor.CleanHeroSlotTime(Slot));
        else if (hero != "")
            UIHeroUpgradeInMagicDoor.Show(JsonTree.Create("heroId", hero, "type", UIHeroUpgradeInMagicDoor.TakeOut,
                MagicDoorController.LAN_ID, Slot));
    }
}

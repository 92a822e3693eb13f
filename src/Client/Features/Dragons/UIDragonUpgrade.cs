/*
 * Shows what the dragon's next star or form changes and costs, and asks the server for it.
 * UpdateUI is the centre: it picks the state from the dragon's star and form, then sets the stage,
 * the comparison and the price. Upgrade sends the request, and UpComplete decides what follows:
 * the page of a finished form, a star that flies to its place, or closing the screen. The object
 * xingxing_piao serves as state too, since UpdateStarInfo takes a star to be in flight while it is
 * active.
 */
namespace Crownmere;

/// <summary>Gives the dragon its next star or, after the last one, its next form, and shows what that changes.</summary>
public sealed class UIDragonUpgrade : XUI
{
    const int LastStar = 5;
    const float Flight = 1.5f;

    UpType m_type = UpType.upStar;
    /// <summary>
    /// Set by UpComplete and used up by the next UpdateStarInfo, so that one upgrade starts one
    /// flight.
    /// </summary>
    bool m_needFlyStar;

    public UIDragonUpgrade() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>What the screen shows; the server knows the first two by their numbers.</summary>
    public enum UpType { upStar = 1, upQuality = 2, completeQulity = 3 } // sic

    /// <summary>
    /// Read afresh at each use, so after a successful request it is already the new state.
    /// </summary>
    static (int Quality, int Star) Now => (Dragon.CurQuality(), Dragon.CurStar());

    /// <summary>What the dragon becomes next.</summary>
    (int Quality, int Star) Next => m_type == UpType.upStar ? (Now.Quality, Now.Star + 1) : (Now.Quality + 1, 1);

    public static void Show() => UIMgr.instance.ShowUI("DragonUpgradeUI");

    public override void OnStart()
    {
        foreach (var name in (string[])["btnUpStar", "btnUpQuality"])
            xButton(name).SetListener(_ => Upgrade());
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        // One that flew when the page was closed has arrived.
        m_needFlyStar = false;
        xSubObject("xingxing_piao").SetActive(false);
        UpdateUI(UpType.upStar);
    }

    /// <summary>What the player has done stays in sight until he goes on.</summary>
    protected override void Refresh()
    {
        // A change of the bag, such as the price being taken, must not replace the page of the
        // finished form.
        if (m_type != UpType.completeQulity)
            UpdateUI(m_type);
    }

    void UpdateUI(UpType type)
    {
        // Only completeQulity is taken as passed; otherwise the dragon's state decides. With the
        // last star of the last form it stays at upStar, and Next then has no row to compare or
        // pay for.
        m_type = type == UpType.completeQulity ? type
            : Now.Star >= LastStar && Now.Quality < Dragon.MaxQuality ? UpType.upQuality : UpType.upStar;
        var (isStar, isDone) = (m_type == UpType.upStar, m_type == UpType.completeQulity);
        xLabel("title").SetTextKey(isStar ? "word_rS" : "H_Breach_tips6");
        xSubObject("stars").SetActive(isStar);
        xSubObject("names").SetActive(!isStar);
        xSubObject("btnUpStar").SetActive(isStar);
        xSubObject("btnUpQuality").SetActive(!isStar);
        // Before a new form the stage already shows it; in the other states it shows the present
        // one.
        var model = m_type == UpType.upQuality ? DragonController.GetModel(Next.Quality, 1) : Dragon.CurModel();
        xWidget<DragonStage>("stage").Show(model, isDone);
        // Now is already the new form here, so the old one is worked out backwards: (3, 1) is
        // compared with (2, 5).
        if (isDone)
            Compare((Now.Quality - 1, LastStar), Now);
        else if (DragonController.GetQualityInfo(Next.Quality, Next.Star) is not null)
            Compare(Now, Next);
        if (isStar)
            UpdateStarInfo();
        var need = isDone ? null : Need();
        xSubObject("price").SetActive(need is not null);
        // The pattern matches only when there is a price.
        if (need is var (id, count))
            xWidget<Cost>("useItem").Show(id, count, () => UIGetItem.Show("Item", id, null, count));
    }

    void Compare((int Quality, int Star) before, (int Quality, int Star) after)
    {
        // The dragon's level is the same on both sides, so the differences come from star and form
        // alone.
        DragonBuffs.Compare(xWidget<XList>("list"), DragonController.GetDragonBuff(before.Quality, before.Star, Dragon.CurLv(), true),
            DragonController.GetDragonBuff(after.Quality, after.Star, Dragon.CurLv(), true));
        foreach (var (name, (quality, star)) in (ReadOnlySpan<(string, (int, int))>)[("labCurName", before), ("labNextName", after)])
        {
            xLabel(name).Color = XColorTable.BBCodeToColor(DragonController.GetQualityColor(quality, star));
            xLabel(name).SetText(DragonController.GetQualityName(quality));
        }
    }

    /// <summary>The newest star only shines when it has flown to its place.</summary>
    void UpdateStarInfo()
    {
        // Starting the flight activates the flying object, so this must come before shining is
        // worked out. With 3 stars, 2 shine during the flight and the third when it ends.
        if (m_needFlyStar)
            ShowStarTweenAni(Now.Star);
        // The end of the flight calls this method again, and a flag still set would start another.
        m_needFlyStar = false;
        var shining = xSubObject("xingxing_piao").ActiveSelf ? Now.Star - 1 : Now.Star;
        for (var i = 1; i <= LastStar; i++)
            xWidget<Sprite>($"stars/star{i}").SetSpriteName(i <= shining ? "star_on" : "star_off");
    }

    void ShowStarTweenAni(int star)
    {
        var (flying, target) = (xSubObject("xingxing_piao"), xSubObject($"stars/star{star}"));
        (flying.LocalPosition, flying.LocalScale) = (Vector3.Zero, new(0.2f));
        flying.SetActive(true);
        // It swings out to the side of its place.
        var (from, to) = (flying.Position, target.Position);
        // The middle of the way, moved sideways by 0.6 of the distance. From x = 0 to x = 100 at
        // the same height it lies at 110, past the target.
        var via = (from + to) / 2 + Vector3.UnitX * Vector3.Distance(from, to) * (to.X > from.X ? 0.6f : -0.6f);
        var flight = flying.GetOrAdd<UITweenSequence>();
        // The component is reused, so the steps of the last flight have to go first.
        flight.Clear();
        flight.AddTweener(JsonTree.Create("type", "scale", "duration", Flight / 3, "scale", new Vector3(2)));
        flight.AddTweener(JsonTree.Create("type", "position", "duration", Flight * 2 / 3, "position", to,
            "via", via, "world_space", true));
        // The object must be hidden before the update, which would otherwise still count the star
        // as flying.
        flight.SetOnFinished(() =>
        {
            flying.SetActive(false);
            UpdateStarInfo();
        });
        flight.Begin();
    }

    /// <summary>What the next step costs; only the first thing counts. Null when there is no next step.</summary>
    (string Id, int Count)? Need() =>
        DragonController.GetQualityInfo(Next.Quality, Next.Star)?.GetSubJsonTree("need") is { } need && need.GetKeys() is [var id, ..]
            ? (id, need.GetInt(id)) : null;

    void Upgrade()
    {
        // Without a next step there is no price, and the tap does nothing.
        if (Need() is not var (id, count))
            return;
        if (Bag.GetItemCount(id) < count)
        {
            UIMgr.instance.ShowMessage("msg_code_202");
            UIGetItem.Show("Item", id, null, count);
            return;
        }
        Dragon.RequestDragonUpStar((int)m_type, UpComplete);
    }

    void UpComplete()
    {
        // m_type still says what was asked for, while Now holds the result.
        if (m_type == UpType.upQuality)
        {
            UpdateUI(UpType.completeQulity);
            return;
        }
        if (Now == (Dragon.MaxQuality, LastStar))
        {
            CloseUI();
            return;
        }
        // The last star doesn't fly, because UpdateUI then moves on to the next form, where the
        // row of stars is hidden.
        m_needFlyStar = Now.Star < LastStar;
        UpdateUI(UpType.upStar);
    }
}

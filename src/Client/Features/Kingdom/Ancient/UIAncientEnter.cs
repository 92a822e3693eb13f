/*
 * Shows the season's dates, a countdown, the kingdoms that share the realm and the button that
 * moves the city there. Refresh does the drawing and also runs when the countdown ends, so the
 * button appears as the season begins.
 */
namespace Crownmere;

/// <summary>The gate of the ancient realm: who shares it this season, and the last step there.</summary>
public sealed class UIAncientEnter : XUI
{
    const int Areas = 6;

    public UIAncientEnter() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void ShowUI() => UIMgr.instance.ShowUI("AncientEnterUI");

    public override void OnStart()
    {
        xButton("btn_goto").SetListener(static _ =>
        {
            // Checked again at the click, since the city may have moved after the button was
            // drawn.
            if (!WorldMap.IsInAncientKingdom())
                Buffs.StartRoutine(Buffs.CheckTip(static _ => WorldMap.MoveToAncient(WorldMap.GetAncientKingdomId())));
        });
        RefreshOn("lord.k", "ancientView.start_time");
    }

    protected override void Refresh()
    {
        var (start, end) = (WorldMap.GetAncientStartTime(), WorldMap.GetAncientEndTime());
        // Counts to the start before the season and to the end during it. It is 0 without a season
        // and not above 0 once it is over, which hides the countdown.
        var left = start < 1 ? 0 : (Now < start ? start : end) - Now;
        xSubObject("btn_goto").SetActive(start >= 1 && start <= Now && Now < end && !WorldMap.IsInAncientKingdom());
        if (start >= 1)
        {
            xLabel("label_time_des").SetText(AncientTimes.Dates(start, end));
            xLabel("label_time_state").SetTextKey(Now < start ? "word_StartSoon" : "holycity_42");
        }
        xSubObject("ContainerRemain").SetActive(left > 0);
        if (left > 0)
            xWidget<XCountdown>("label_remain_time").StartCountdown(left, Refresh);
        xSubObject("ContainerRemain").LayRow();
        UpdateKingdomName();
    }

    /// <summary>Each kingdom has a coast of its own.</summary>
    void UpdateKingdomName()
    {
        if (Player.GetSubJsonTree("ancientView.kids") is not { } kingdoms)
            return;
        // The tree maps a kingdom's id to its area, so each area looks for the key whose value is
        // its number. An area without a kingdom is left as it is.
        for (var area = 1; area <= Areas; area++)
            if (kingdoms.GetKeys().Find(k => kingdoms.GetInt(k) == area) is { } k)
            {
                xLabel($"k{area}").SetText("#" + k);
                xWidget<Sprite>($"crest{area}").SetSpriteName("crest_" + k);
                xSubObject($"own{area}").SetActive(k == $"{WorldMap.GetSourceKidInAncient()}");
            }
    }
}

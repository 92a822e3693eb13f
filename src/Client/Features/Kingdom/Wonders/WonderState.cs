namespace Crownmere;

/// <summary>Whether lords fight for a wonder, and how long that lasts. All screens of wonders say it alike.</summary>
public readonly record struct WonderState(WonderState.Phase Now, int Left)
{
    /// <summary>Some bridges are open for the lords of one kingdom only.</summary>
    public enum Phase { Peace, NotOpen, Contest, OwnBridge, OthersBridge }

    public bool IsContest => Now == Phase.Contest;

    public bool IsHalfOpen => Now is Phase.OwnBridge or Phase.OthersBridge;

    public string Icon => IsContest ? "icon_zhengduozhuangtai" : IsHalfOpen ? "icon_bankaifangzhuangtai" : "icon_hepingzhuangtai";

    /// <summary>Its text key.</summary>
    public string Text => IsContest ? "Maincity_100" : IsHalfOpen ? "semi_open" : "Maincity_99";

    /// <param name="id">The wonder.</param>
    /// <param name="status">0 in times of peace.</param>
    /// <param name="next">When the next contest begins.</param>
    /// <param name="end">When the present one ends.</param>
    /// <param name="bridgeEnd">Until when a bridge is open for one kingdom; 0 as its row says.</param>
    /// <param name="isNew">Nobody has won it yet.</param>
    public static WonderState Of(string id, int status, long next, long end, int bridgeEnd, bool isNew)
    {
        var (row, now) = (WorldController.GetWonderCfg(id) ?? JsonTree.Empty, Game.Now);
        if (status != 0)
            return WorldMap.BridgeSemiState(id, bridgeEnd) switch
            {
                1 => new(Phase.OwnBridge, Seconds(WorldMap.GetBridgeSemiOpenStateEndTime(id, bridgeEnd))),
                2 => new(Phase.OthersBridge, Seconds(WorldMap.GetBridgeSemiOpenStateEndTime(id, bridgeEnd))),
                _ => new(Phase.Contest, Seconds(end)),
            };
        var type = row.GetEnum<WonderType>("type");
        var isFar = next - now >= row.GetInt("wonder_time", Span.Week)
            && (type is WonderType.EmpireCapital or WonderType.EmpireFortress || isNew && type == WonderType.Big);
        return new(isFar ? Phase.NotOpen : Phase.Peace, Seconds(next));

        int Seconds(long time) => (int)Math.Max(0, time - now);
    }

    /// <summary>Runs something when peace or war is over, as long as a screen is open.</summary>
    public void Then(XUI screen, Action renew)
    {
        if (Left > 0)
            TimerMgr.instance.SetEndTimeTimer(screen, screen.uiName, Game.Now + Left + 1, renew);
    }

    /// <summary>Shows camps before a wonder while lords fight for it, and else its holder's banner.</summary>
    /// <param name="signs">The part "wonder_signs".</param>
    /// <param name="banner">The banner of the alliance that holds it; "" for none.</param>
    public void ShowSigns(GameObject signs, string banner)
    {
        signs.GetElement("camps").SetActive(IsContest);
        signs.GetElement("holder").SetActive(!IsContest && banner != "");
        signs.GetWidget<Sprite>("holder/banner").SetSpriteName(banner);
    }

    /// <summary>Lets a label count down, or say that there is nothing to count yet.</summary>
    /// <param name="color">The label's colour; none for its own.</param>
    public void Show(XCountdown clock, XCountdown.MODE? mode = null, Color? color = null)
    {
        clock.StopCountDown();
        if (color is { } tint)
            clock.SetLabelColor(tint);
        if (Now == Phase.NotOpen)
            clock.Label?.SetTextKey("Maincity_not_open");
        else
            clock.StartCountdown(Left, mode ?? XCountdown.GetModeBySeconds(Left), null, isResetLabelColor: color is null);
    }
}

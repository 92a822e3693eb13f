namespace Crownmere;

/// <summary>Where the links in the chat lead.</summary>
static class ChatLinks
{
    public const string Silence = "DONT_REMIND";

    const string Abroad = "msg_map1_ac";

    /// <param name="onSilenced">Draws the notice anew whose sender shall be heard of no more.</param>
    public static Dictionary<string, Action<List<string>>> Commands(Action? onSilenced) => new()
    {
        [MapPlace.Command] = TextLinks.ToPlace(static place => GoTo(place.X, place.Y, place.Kingdom)),
        ["ENTER_KINGDOM"] = static _ => GoHome(),
        ["SHOW_RALLY"] = static arguments => ShowRally(arguments, CloseChat),
        [Silence] = arguments => AskToSilence(arguments, onSilenced),
        ["OPEN_UNION_APPLY"] = static arguments =>
        {
            if (arguments is [{ Length: > 0 } gid, ..])
                UIOthersStrongestUnion.Show(gid, false, false);
        },
        ["ASK_AIDE"] = TextLinks.ToPlace(SendGoods),
        ["WORLD_BOSS"] = static _ =>
        {
            CloseChat();
            UIMonsterInvade.Show();
        },
        ["EMPIRE_ACTIVITY"] = static _ => IfUnlocked("CROSS_EMPIRE", static () => UIEmpireRuin.Show()),
        ["CROSS_WAR"] = static _ => UICrossWarInfo.Show(),
        ["INDIAN_ARROWHEADS"] = static _ =>
        {
            CloseChat();
            IfUnlocked("INDIAN_ARROWHEADS", static () => UIDigTreasure.Show("1"));
        },
        ["WEDDING_BLESS"] = static arguments => ShowWedding(arguments, CloseChat),
    };

    /// <summary>Opens a rally of the player's alliance, or says that it is over.</summary>
    public static void ShowRally(List<string> arguments, Action leave)
    {
        if (arguments is not [var rally, ..] || !WorldMap.rallyList.Contains(rally))
            UIMgr.instance.ShowMessage("rally_function_12");
        else if (IsAbroad(WorldMap.massDic[rally].GetInt("publisher.k")))
            UIMgr.instance.ShowMessage(Abroad);
        else
        {
            leave();
            UIRallyShow.Show(rally);
        }
    }

    public static void ShowWedding(List<string> arguments, Action leave)
    {
        leave();
        LoverController.RequestWeddingView(arguments.FirstOrDefault() ?? "");
    }

    static bool IsAbroad(int k) => k > 0 && k != Lord.k;

    static void CloseChat() => UIMgr.instance.CloseUI(UIChat.Name);

    static void GoTo(int x, int y, int k)
    {
        CloseChat();
        UIWorldMap.ShowAndMove(x, y, k: k);
    }

    static void GoHome()
    {
        var k = Player.GetInt("k");
        if (IsAbroad(k))
            UIMgr.instance.ShowMessage(Abroad);
        else
            GoTo(Player.GetInt("x"), Player.GetInt("y"), k);
    }

    static void IfUnlocked(string feature, Action open)
    {
        if (Features.CheckFeatureIsUnlock(feature))
            open();
        else
            Features.ShowUnlockTip(feature, false);
    }

    static void AskToSilence(List<string> arguments, Action? onSilenced)
    {
        if (arguments is not [{ Length: > 0 } target, ..])
            return;
        var question = target == Lord.uidk ? Localization.Get("nolonger_informed_02")
            : Localization.Get("nolonger_informed_01", Markup.Escape(target));
        UIMgr.instance.ShowOKCancelCloseMessageBox(question, () =>
        {
            Chat.SetDontRemind(target);
            onSilenced?.Invoke();
        });
    }

    /// <summary>Sends goods to an ally who asks for them.</summary>
    static void SendGoods(MapPlace place)
    {
        if (IsAbroad(place.Kingdom))
            UIMgr.instance.ShowMessage(Abroad);
        else
            Members.Visit(Chat, "", JsonTree.Create("k", place.Kingdom, "x", place.X, "y", place.Y), MARCH_TP.MARCH_TP_TRANSPORT);
    }
}

/*
 * Turns links in a text into actions. Commands builds a table from a link's command to what is
 * done with its arguments, and whoever shows the text hands in leave, which closes his own screen.
 * Links to a place reach their action as a MapPlace through TextLinks.ToPlace. Rallies, the way
 * home and the sending of goods are refused with a message when IsAbroad says so. ShowRally and
 * GoHome check this before they call leave, so that a refused link leaves the text open.
 */
namespace Crownmere;

/// <summary>Where links lead: those of the chat, of the news that run across the main screen, and of letters.</summary>
static class ChatLinks
{
    public const string Silence = "DONT_REMIND";

    const string Abroad = "msg_map1_ac";

    /// <param name="leave">Closes what shows the link.</param>
    /// <param name="onSilenced">Draws the notice anew whose sender shall be heard of no more.</param>
    public static Dictionary<string, Action<List<string>>> Commands(Action leave, Action? onSilenced = null) => new()
    {
        [MapPlace.Command] = TextLinks.ToPlace(place => GoTo(place, leave)),
        ["ENTER_KINGDOM"] = _ => GoHome(leave),
        ["SHOW_RALLY"] = arguments => ShowRally(arguments, leave),
        [Silence] = arguments => AskToSilence(arguments, onSilenced),
        ["OPEN_UNION_APPLY"] = static arguments =>
        {
            // A link without a first argument, or with an empty one, does nothing at all.
            if (arguments is [{ Length: > 0 } gid, ..])
                UIOthersStrongestUnion.Show(gid, false, false);
        },
        ["ASK_AIDE"] = TextLinks.ToPlace(SendGoods),
        ["WORLD_BOSS"] = _ =>
        {
            leave();
            UIMonsterInvade.Show();
        },
        ["EMPIRE_ACTIVITY"] = static _ => IfUnlocked("CROSS_EMPIRE", static () => UIEmpireRuin.Show()),
        ["EMPIRE_REWARDS"] = static _ => UIEmpireScoreReward.Show(),
        ["CROSS_WAR"] = static _ => UICrossWarInfo.Show(),
        ["INDIAN_ARROWHEADS"] = _ =>
        {
            // Here the screen closes before the feature is checked, so it is gone even when a
            // locked feature brings up no more than the tip.
            leave();
            IfUnlocked("INDIAN_ARROWHEADS", static () => UIDigTreasure.Show("1"));
        },
        ["WEDDING_BLESS"] = arguments =>
        {
            leave();
            LoverController.RequestWeddingView(arguments.FirstOrDefault() ?? "");
        },
    };

    public static void CloseChat() => UIMgr.instance.CloseUI(UIChat.Name);

    /// <summary>Opens a rally of the player's alliance, or says that it is over.</summary>
    public static void ShowRally(List<string> arguments, Action leave)
    {
        // The rally must be in rallyList before massDic is read with it. A link without arguments
        // ends in the same message as a rally that is over.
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

    /// <summary>
    /// A kingdom of 0 or less counts as home, so a rally without a publisher's kingdom isn't
    /// refused. With Lord.k = 2, the values 0 and 2 give false and 3 gives true.
    /// </summary>
    static bool IsAbroad(int k) => k > 0 && k != Lord.k;

    static void GoTo(MapPlace place, Action leave)
    {
        leave();
        UIWorldMap.ShowAndMove(place.X, place.Y, k: place.Kingdom);
    }

    static void GoHome(Action leave)
    {
        // The place comes from the player's own data; the arguments of the link are ignored.
        var k = Player.GetInt("k");
        if (IsAbroad(k))
            UIMgr.instance.ShowMessage(Abroad);
        else
            GoTo(new(k, Player.GetInt("x"), Player.GetInt("y")), leave);
    }

    public static void IfUnlocked(string feature, Action open)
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
        // The player's own id gets a question without a name. Any other target is put into the
        // text, and is escaped so that brackets in it aren't read as markup.
        var question = target == Lord.uidk ? Localization.Get("nolonger_informed_02")
            : Localization.Get("nolonger_informed_01", Markup.Escape(target));
        UIMgr.instance.ShowOKCancelCloseMessageBox(question, () =>
        {
            // The choice is stored before onSilenced runs, because the notice that is drawn anew
            // has to find it there.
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

/*
 * Decides which buttons the castle screen offers and what they do. StartButtons attaches the
 * actions, and ShowButtons picks the visible set through Fitting, then settles marches, jail,
 * presents and favours, and finally sizes the window. Visibility follows from the owner's key, his
 * alliance, whether he is abroad and whether this is the mine war map. Rank changes and dismissals
 * go through Members, titles and rewards through Favours, which apply rules of their own.
 */
namespace Crownmere;

/// <remarks>What the player may do: it depends on whose city it is, and from where he looks at it.</remarks>
public sealed partial class UIPlayerCastle
{
    static readonly string[] s_own = ["GotoCastleBtn", "OpenRefugeBtn", "AutographBtn"],
        s_ally = ["PlayerInfoBtn", "RankAdjustmentBtn", "KickOutUnionBtn"],
        s_stranger = ["PlayerInfoBtn"], s_abroad = ["LongPlayerInfoBtn"];

    /// <summary>
    /// ShowButtons switches only the names listed here. The one button in s_stranger is already in
    /// s_ally, so that set isn't added.
    /// </summary>
    static readonly string[] s_all = [.. s_own, .. s_ally, .. s_abroad, "ReqJoinUnionBtn", "InviteJoinUnionBtn"];

    /// <summary>Nobody joins alliances in the realms and wars to which players go for a time.</summary>
    static bool IsAtWar => GlobalManager.IS_ANCIENT || CrossWar.IsJoinCrossWar();

    void StartButtons()
    {
        xButton("GotoCastleBtn").SetListener(_ =>
        {
            CloseUI();
            UICloudLoading.Show(true, static _ => UIMainCity.Show());
        });
        xButton("OpenRefugeBtn").SetListener(_ => OpenRefuge());
        xButton("AutographBtn").SetListener(_ => WriteWords());
        // IfAtHome tests for war at the click, not when the buttons are shown, so the button stays
        // visible and answers with a message instead.
        xButton("ReqJoinUnionBtn").SetListener(_ => IfAtHome(() => Alliance.JoinUnion(Owner.GetString("gid"), WhileOpen(reply =>
        {
            CloseUI();
            UIStrongestUnion.Welcome(reply);
        }))));
        xButton("InviteJoinUnionBtn").SetListener(_ => IfAtHome(() => Alliance.InviteJoinUnion(OwnerKey, WhileOpen(_ => CloseUI()))));
        xButton("RankAdjustmentBtn").SetListener(_ => Members.ChangeRank(Owner.GetString("name"), OwnerKey, Owner.GetInt("guildOrder")));
        // CloseUI is passed as the step to run after the dismissal; Members.Dismiss calls it
        // before showing its message.
        xButton("KickOutUnionBtn").SetListener(_ =>
            Members.Dismiss(OwnerKey, Owner.GetInt("guildOrder"), Owner.GetInt("unionTitle"), CloseUI));
        foreach (var name in (string[])["PlayerInfoBtn", "LongPlayerInfoBtn"])
            xButton(name).SetListener(_ =>
            {
                // The key is taken before the screen closes, since OwnerKey belongs to this
                // screen.
                var lord = OwnerKey;
                CloseUI();
                UIViewLordInfo.Show(lord);
            });
        xWidget<XLordHeadIcon>("LordHeadNew").SetListener(_ => Accuse());
        xButton("TransferTitleBtn").SetListener(_ => HandOver());
        xButton("JailBtn").SetListener(_ => xSubObject("jail").SetActive(!xSubObject("jail").ActiveSelf));
    }

    void ShowButtons()
    {
        var shown = Fitting().ToList();
        foreach (var name in s_all)
            xSubObject(name).SetActive(shown.Contains(name));
        foreach (var name in (string[])["ReqJoinUnionBtn", "InviteJoinUnionBtn"])
            xSubObject(name).SetPossible(k == Lord.k);
        // Uses the same test as Members.ChangeRank: the player must be R4 or R5 and stand above
        // the member's post.
        foreach (var name in (string[])["RankAdjustmentBtn", "KickOutUnionBtn"])
            xSubObject(name).SetPossible(Members.Obeys(Owner.GetInt("guildOrder")));
        // "PlayerInfoBtn" is missing from the sets for one's own city and for cities abroad, so it
        // marks a foreign city within reach. The mine war map also yields it and has to be ruled
        // out separately.
        var isInReach = shown.Contains("PlayerInfoBtn") && !GlobalManager.is_mine_war_map;
        var isAlly = MapRelations.IsOwn(Owner.GetString("gid"));
        ShowMarches(isInReach && isAlly, isInReach && !isAlly);
        xSubObject("JailBtn").SetActive(Owner.ContainsKey("jailList"));
        // Whoever fights over the mines has no time for courtesies.
        var (isCourteous, gift) = (OwnerKey != Lord.uidk && !GlobalManager.is_mine_war_map, "");
        // CheckPresentItem receives gift by reference, and the action uses what it holds
        // afterwards. The number in the bag is counted at the click.
        xButton("PresentBtn").LeadTo(isCourteous && ZemActivityController.CheckPresentItem(ref gift)
            ? () => UIPresentItems.Show(OwnerKey, gift, Bag.GetItemCount(gift)) : null);
        ShowFavours(isCourteous);
        // Comes last, because it counts the children that the steps above have shown or hidden.
        FitWindow();
    }

    /// <summary>A king and the ruler of the ancient realm honour the lords of their own kingdom.</summary>
    void ShowFavours(bool isPossible)
    {
        isPossible &= !CrossWar.IsJoinCrossWar();
        var (here, cross) = (Owner.GetInt("kid"), Cell?.GetInt("info.crossKid") ?? 0);
        var isOurs = isPossible && here == Lord.k && (cross == 0 || cross == here);
        // The first number above 0 wins: with cross 0, "ancientPrePosKid" 12 and "kid" 900, home
        // is 12. It is 0 if none is set.
        var home = new[] { cross, Owner.GetInt("ancientPrePosKid"), here }.FirstOrDefault(static k => k > 0);
        // When favours are impossible, 0 goes in as the kingdom, so OfKing's comparison with the
        // current kingdom fails for any kingdom numbered above 0.
        Favours.OfKing(this, isPossible ? home : 0, OwnerKey, "GiveTitleBtn", "GiveRewardsBtn");
        Favours.OfRealm(this, isOurs, OwnerKey, "GiveHolyTitleBtn", "HolyRewardBtn");
        // The same conditions as in Favours.OfRealm, with the right to transfer on top.
        xSubObject("TransferTitleBtn").SetActive(
            isOurs && WorldController.IsHoly() && GlobalManager.SELF_IN_ANCIENT && Lord.holyCanTransfer);
    }

    void HandOver() => UIMgr.instance.ShowOKCancelMessageBox(
        Localization.Get("HolyWarOtherLordDesc", Markup.Escape(Owner.GetString("name"))),
        () => WorldController.TransferHoly(OwnerKey, WhileOpen(_ => CloseUI())));

    /// <summary>Tells the game's staff of a lord's face or name.</summary>
    void Accuse()
    {
        const int Face = 4;
        var content = JsonTree.Create("uidk", OwnerKey, "pHead", Owner.GetString("pHead")).ToString();
        if (OwnerKey != Lord.uidk)
            UIChatReport.Show(reason => Chat.Report(reason.GetString("type"), Face, content, null));
    }

    void FitWindow()
    {
        const int Row = 62, InRow = 3, Margin = 14;
        var (buttons, ways) = (xWidget<UIGridEx>("BtnInfo"), xWidget<UIGridEx>("FuncBtns"));
        var hasFoot = UIGridEx.ShownChildren(ways.gameObject).Count > 0;
        buttons.gameObject.ShowFoot(hasFoot);
        // Rounds up to whole rows of three: 4 buttons give (4 + 2) / 3 = 2 rows, so 124, or 138
        // with the margin when there is no foot.
        topFrame!.FitTo(buttons.GetComponent<Widget>()!,
            (UIGridEx.ShownChildren(buttons.gameObject).Count + InRow - 1) / InRow * Row + (hasFoot ? 0 : Margin));
        buttons.Reposition();
        ways.Reposition();
    }

    IEnumerable<string> Fitting()
    {
        // The order matters: one's own city comes first even on the mine war map, and that map
        // comes before the alliance test, so an ally there gets only the stranger's button.
        if (OwnerKey == Lord.uidk)
            return s_own;
        if (GlobalManager.is_mine_war_map)
            return s_stranger;
        if (!IsAbroad && MapRelations.IsOwn(Owner.GetString("gid")))
            return s_ally;
        var (isMember, hasAlliance) = (Alliance.isJoinUnion, Owner.GetString("gSName") != "");
        // At most one is added. A player without an alliance may ask to join the owner's, if UNION
        // is unlocked; an owner without one may be invited by those who have the right. An ally
        // abroad gets neither.
        string[] more = !isMember && hasAlliance && Features.CheckFeatureIsUnlock("UNION") ? ["ReqJoinUnionBtn"]
            : !hasAlliance && Alliance.MayInvite ? ["InviteJoinUnionBtn"] : [];
        return [.. IsAbroad ? s_abroad : s_stranger, .. more];
    }

    void ShowCaptives()
    {
        xSubObject("jail").SetActive(false);
        var captives = Owner.GetSubJsonTreeList("jailList");
        xLabel("money").SetText(XUtil.ToFormatString(captives.Sum(static captive => captive.GetInt64("v")), 1));
        // Not the "JailBtn" of StartButtons, which differs by its capital and only opens and shuts
        // the "jail" box; this one leads to the list of captives.
        xButton("jailBtn").SetListener(_ => UIJailList.Show(captives));
    }

    void OpenRefuge()
    {
        CloseUI();
        // An empty id means there is no such building yet, so the player is led to its kind
        // instead of its info screen.
        if (City.GetBuildIduById(EnumBuildName.Soldiers_Cave) is { Length: > 0 } refuge)
            UIMainCity.MoveToBuildIdu(refuge, () => UIRefugeBuildingInfo.Show(refuge));
        else
            City.LeadToKind(EnumBuildName.Soldiers_Cave, true);
    }

    /// <summary>What all who pass by read under the city.</summary>
    void WriteWords()
    {
        var needed = ConfigManager.rules.GetInt("sign_unlock");
        if (Lord.vip_level < needed)
        {
            UIMgr.instance.ShowMessage(Localization.Get("VIP_unlocked_lv", needed));
            return;
        }
        // Read before closing, so that the next screen starts with the present words; "" if there
        // is no cell.
        var present = Cell?.GetString("info.signature") ?? "";
        CloseUI();
        UIStrongestUnionChangeName.Show("autograph", "", JsonTree.Create("signature", present));
    }

    static void IfAtHome(Action ask)
    {
        if (IsAtWar)
            UIMgr.instance.ShowMessage("msg_unable_invite_join");
        else
            ask();
    }
}

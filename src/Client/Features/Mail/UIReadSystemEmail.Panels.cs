/*
 * Fills the optional panels of a system mail according to its kind. ShowPanels works out for each
 * panel whether the mail has something for it and passes that to Show, which switches the panel on
 * or off and runs the filling only when it is on. Fillers that change the height of their panel
 * lay out its grid at the end. ShowUnionButton stands apart and handles the link to an alliance
 * that sent an invitation.
 */
namespace Crownmere;

/// <remarks>What some mails show below their text: a building on the map and who was there, effects, lords or alliances.</remarks>
public sealed partial class UIReadSystemEmail
{
    /// <summary>
    /// The caption over the lord in the building panel; kinds without an entry fall back to
    /// word_builder.
    /// </summary>
    static readonly Dictionary<MailKind, string> s_roles = new()
    {
        [MailKind.Scouted] = "word_scouter", [MailKind.AncientScouted] = "word_scouter", // sic
        [MailKind.Attacked] = "word_attacker", [MailKind.AncientAttacked] = "word_attacker",
        [MailKind.Destroyed] = "word_destroyer", [MailKind.AncientDestroyed] = "word_destroyer",
    };

    void ShowPanels()
    {
        var (kind, param) = (MailKinds.Of(m_mail), m_mail.GetSubJsonTree("param"));
        // The two Gone kinds get no building panel, even when MailBody counts them as mails about
        // a building.
        var isOfBuilding = MailBody.IsOfBuilding(m_mail) && kind is not (MailKind.Gone or MailKind.AncientGone);
        // The filling may take param as present, because Show runs it only if the condition held,
        // and that includes a param with entries.
        Show("build_info", isOfBuilding && param is { Count: > 0 }, () => ShowBuilding(kind, param!));
        // Worked out before the call, since an empty text is what hides the panel.
        var effects = kind == MailKind.AncientStage ? GetStateBuffStr(m_mail.GetInt("ancientState")) : "";
        Show("rewardsBuff", effects.Length > 0, () => xLabel("extra_des").SetText(effects));
        var color = kind != MailKind.AncientColour ? null
            : ConfigManager.GetConfig("ancient_honor_colour", m_mail.GetString("param.colorId"))?.GetString("colour");
        Show("colorInfo", color is { Length: > 0 }, () => xWidget<Widget>("color").Color = XColorTable.BBCodeToColor(color!));
        // For these two kinds param holds a list, not a single tree as for buildings; other kinds
        // get an empty list.
        var lords = kind is MailKind.QuietMembers or MailKind.OpenAlliances ? m_mail.GetSubJsonTreeList("param") : [];
        Show("UnionMemberInfo", kind == MailKind.QuietMembers && lords.Count > 0, () => ShowMembers(lords));
        // Unlike the members' panel, this one also appears when the list is empty.
        Show("UnionListInfo", kind == MailKind.OpenAlliances, () =>
        {
            xWidget<XList>("UnionList").Fill(lords, ShowAlliance);
            xWidget<UIGridEx>("UnionListInfo").ResetPositionAndAdjustParentSize();
        });
    }

    void Show(string panel, bool isShown, Action fill)
    {
        // Set for hidden panels too, so that one left over from an earlier mail disappears.
        xSubObject(panel).SetActive(isShown);
        if (isShown)
            fill();
    }

    void ShowBuilding(MailKind kind, JsonTree param)
    {
        var (hero, uidk, alliance) = (param.GetString("head"), param.GetString("uidk"), param.GetString("gSName"));
        var head = xWidget<XLordHeadIcon>("LordHeadNew");
        head.SetHead2(hero, uidk, param.GetInt("p_head"), param.GetString("headBox"), param.GetString("lordShow"));
        xLabel("label_name_func").SetText(Localization.Get(s_roles.GetValueOrDefault(kind, "word_builder")));
        var name = XPlayerName.WithTag(alliance, param.GetString("name"));
        // Without a uidk the name isn't marked as a link, and the loop below clears the listeners
        // of name and face to match.
        xLabel("build_name").SetText(uidk == "" ? name : MailText.Way(name));
        foreach (var part in (GameObject[])[head.gameObject, xSubObject("build_name")])
            part.SetListener(uidk == "" ? null : _ => UIViewLordInfo.Show(uidk));

        // Reports of an attack show no cost. A null cost hides the block, and the list is still
        // filled with nothing, which removes the rows of an earlier mail.
        var cost = kind is MailKind.Attacked or MailKind.AncientAttacked ? null : param.GetSubJsonTree("needRes");
        xSubObject("build_cost").SetActive(cost is { Count: > 0 });
        xWidget<XList>("build_res_list").Fill(cost?.GetKeys() ?? [], (row, id) => row.GetComponent<XIconCount>()!
            .SetIconValue(ConfigManager.GetRow("item", id).GetString("iconName"), "-" + XUtil.ToFormatString(cost!.GetInt64(id), 1)));
        xSubObject("btn_goto").LeadTo(WayTo(new(param.GetInt("k"), param.GetInt("x"), param.GetInt("y"))));
        // Comes last because the height depends on whether the cost is shown and how many rows it
        // has.
        xWidget<UIGridEx>("build_info").ResetPositionAndAdjustParentSize();
    }

    /// <summary>What a state of the ancient realm brings, a line for each effect.</summary>
    static string GetStateBuffStr(int step) => ConfigManager.GetConfig("ancient_unity", $"{step}")?.GetSubJsonTree("1") is { } state
        ? string.Join('\n', MailBody.Effects(state, "effect")) : "";

    /// <summary>Members who have been away for long.</summary>
    void ShowMembers(List<JsonTree> lords)
    {
        xWidget<XList>("memberList").Fill(lords, static (row, lord) =>
        {
            row.GetWidget<Label>("name").SetText(Markup.Escape(lord.GetString("name")));
            row.GetWidget<Label>("label_sword").SetText(XUtil.ToFormatString(lord.GetInt64("sword"), 1));
            row.GetWidget<Label>("label_blv").SetText(BuildingStars.Sign(lord.GetInt("blv")));
            row.GetWidget<Label>("label_time").SetText(Localization.Get("word_timeTips3", lord.GetInt("offline") / Span.Day));
        });
        // The rank is checked at the click, so a change since the mail was opened counts. The
        // member list is requested anew then and not taken from the mail; lower ranks only get a
        // message.
        xButton("Manage/btnManager").SetListener(static _ =>
        {
            if (Alliance.IsR4R5)
                Alliance.GetUnionMemberPostInfo(Alliance.gid,
                    static reply => UIStrongestUnionMemberFire.Show(reply.GetSubJsonTreeList("member")));
            else
                UIMgr.instance.ShowMessage("goddess_operatingAuthority");
        });
        xWidget<UIGridEx>("UnionMemberInfo").ResetPositionAndAdjustParentSize();
    }

    static void ShowAlliance(GameObject row, JsonTree alliance)
    {
        // Tag and name are escaped together, so that markup characters in either are shown as text
        // and don't alter the label.
        row.GetWidget<Label>("name").SetText(Markup.Escape($"[{alliance.GetString("g_s_name")}]{alliance.GetString("g_name")}"));
        row.GetWidget<Label>("power").SetText(XUtil.ToFormatString(alliance.GetInt64("sword"), 1));
        row.GetWidget<Label>("MemberNum").SetText($"{alliance.GetInt("member")}/{alliance.GetInt("maxmember")}");
        row.GetWidget<Label>("languageName").SetText(AllianceCard.Language(alliance.GetString("lang")));
        row.GetWidget<Sprite>("UnionIcon").SetSpriteName(alliance.GetString("g_img"), "icon_Flag@Blood");
        var country = alliance.GetString("country_code");
        // Without a country code the flag is hidden and its sprite left alone, as the prefix by
        // itself would name no country.
        row.GetElement("LanguageIcon").SetActive(country != "");
        if (country != "")
            row.GetWidget<Sprite>("LanguageIcon").SetSpriteName("flag_" + country);
        row.GetElement("OtherUnionInfoBtn").SetListener(_ => UIOthersStrongestUnion.Show(alliance.GetString("gid"), true, true));
    }

    /// <summary>An alliance that invites the player can be looked at.</summary>
    void ShowUnionButton()
    {
        // Any kind but an invitation yields an empty gid, which hides the button. The listener
        // captures this value, so the method has to run again for each mail shown.
        var gid = MailKinds.Of(m_mail) == MailKind.Invitation ? m_mail.GetString("param.gid") : "";
        xSubObject("UnionBtn").SetActive(gid.Length > 0);
        xSubObject("UnionBtn").SetListener(_ =>
        {
            // This page and the mail list behind it both close before the alliance opens.
            CloseUI();
            UIMgr.instance.CloseUI("EmailUI");
            UIOthersStrongestUnion.Show(gid, true, false);
        });
    }
}

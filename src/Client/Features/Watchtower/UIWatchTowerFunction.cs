/*
 * Shows one march in a window, by its id alone: each refresh looks the march up again in the
 * player's log, so a new arrival time shows at once and a march that is gone closes the window.
 * Refresh hands the march's "offensive" part to ShowKind, ShowSender, ShowSoldiers and ShowHeroes.
 * It runs again at each StatusChange while the window is active, and the countdown closes the
 * window on arrival. What the tower can't make out is mostly a missing key there, so the methods
 * test for keys or read them with -1 as the default.
 */
namespace Crownmere;

/// <summary>All that the watchtower knows of one march on the city. What it can't make out shows as "?".</summary>
public sealed class UIWatchTowerFunction : XUI
{
    const string Unknown = "?", Nobody = "image_80_hui", Rebel = "icon_panjun";

    const int RowHeight = 56, Least = 28;

    public UIWatchTowerFunction() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string marching_id) =>
        UIMgr.instance.ShowUI("WatchTowerFunctionUI", JsonTree.Create("marching_id", marching_id));

    public override void OnStart()
    {
        UIMgr.instance.eventService.SetEventListener(WatchTowerController.StatusChange, this, _ =>
        {
            if (IsActive())
                Refresh();
        });
    }

    public override void OnClickScreen() => CloseUI();

    protected override void Refresh()
    {
        // The lookup gives null for an empty id and for a march no longer in the log. One that
        // ends exactly Now counts as arrived, just as WatchTowerController.Coming leaves it out.
        if (WatchTowerController.GetArmyInfoLogByMarchId(viewData!.GetString("marching_id")) is not { } march
            || march.GetInt("offensive.end_time") <= Now)
        {
            CloseUI();
            return;
        }
        xLabel("EffectLabel").SetTextKey(UIWatchTowerWarning.EffectOf(City.GetBuildLv("B13")));
        var seen = march.GetSubJsonTree("offensive")!;
        ShowKind(march, seen);
        ShowSender(seen, seen.GetInt("rebel", -1));
        ShowSoldiers(seen);
        ShowHeroes(seen);
    }

    void ShowKind(JsonTree march, JsonTree seen)
    {
        var (type, left) = (march.GetInt("type"), seen.GetInt("end_time") - Now);
        ZemCityController.GetassaultTypeIcon(type, out var icon, out _, out var name);
        xLabel("TypeDesc").SetTextKey(name);
        xWidget<Sprite>("TypeIcon").SetSpriteName(icon);
        // Takes the time left and the whole time of the march: one from 1000 to 1600 gives 400 of
        // 600 when Now is 1200.
        xWidget<XProgressSlideBar>("ProgressBar").StartProgress(left, seen.GetInt("end_time") - march.GetInt("time"), false);
        xWidget<XCountdown>("Time").StartCountdown(left, CloseUI);

        // The numbers are those of WatchTowerType: SCOUT (1) and BE_ATK (2) fill a map type's name
        // into their text, 3 to 6 (MASS to GARRISON) have a fixed one, and NONE and COLLECT stay
        // blank.
        xLabel("WatchtowerTip").SetText(type switch
        {
            1 or 2 => Localization.Get($"watchtower_tips_{type}", Localization.Get(WorldController.GetMapTypeName(seen.GetInt("tp")))),
            >= 3 and <= 6 => Localization.Get($"information_desc_{type}"),
            _ => "",
        });
        ShowPlace("WatchtowerTipVector", "TitleBg", seen, "c_");
    }

    /// <summary>
    /// Rebels are told by wave, which is -1 when the key is missing, so wave 0 is already a rebel
    /// one. Their title and picture then take the place of a player's, and the line about the lord
    /// stays empty.
    /// </summary>
    void ShowSender(JsonTree seen, int wave)
    {
        var name = XPlayerName.WithTag(seen.GetString("g_name"), seen.GetString("name"));
        var isRebel = wave >= 0;
        xLabel("EnemyName").SetText(isRebel ? $"{Localization.Get("word_traitor")} {Localization.Get("word_wave", wave)}"
            : name == "" ? Unknown : name);
        var hasLord = seen.GetInt("have_lord");
        xLabel("LordState").SetText(isRebel || hasLord < 1 ? "" : Localization.Get(hasLord == 2 ? "Watchtower_41" : "Watchtower_40"));
        ShowPlace("LordPos", "LordPos", seen, "");
        var head = xWidget<XLordHeadIcon>("LordHeadNew");
        if (isRebel || seen.GetString("head") == "")
            head.SetIcon(isRebel ? Rebel : Nobody);
        else
            head.SetHead2(seen.GetString("head"), seen.GetString("uidk"), seen.GetInt("p_head"),
                seen.GetString("headBox"), seen.GetString("lordShow"));
    }

    /// <summary>Names a cell, and leads there.</summary>
    void ShowPlace(string label, string button, JsonTree seen, string prefix)
    {
        // The prefix chooses which cell is read: "c_" takes c_k, c_x and c_y, an empty one k, x
        // and y. A missing or negative k means that the place is unknown, while 0 is known.
        var isKnown = seen.GetInt(prefix + "k", -1) >= 0;
        var x = seen.GetInt(prefix + "x");
        var y = seen.GetInt(prefix + "y");
        xLabel(label).SetText(isKnown ? Localization.Get("Maincity_147", seen.GetInt(prefix + "k"), x, y) : "");
        // Null takes away the listener of an earlier refresh, which would still lead to the old
        // cell.
        xSubObject(button).SetListener(isKnown ? Go : null);

        void Go(GameObject _)
        {
            CloseUI();
            UIMgr.instance.CloseUI("WatchTowerWarningUI");
            UIWorldMap.ShowAndMove(x, y, k: seen.GetInt(prefix + "k"));
        }
    }

    /// <summary>Whether a higher tower would tell of this. None knows more of rebels.</summary>
    static bool IsHidden(JsonTree seen, string part) => !seen.ContainsKey(part) && seen.GetInt("rebel", -1) < 0;

    void ShowSoldiers(JsonTree seen)
    {
        var guess = seen.GetInt64("soldier_num_e");
        var kinds = seen.GetStringList("soldier_type");
        var hired = seen.GetInt64("hired");
        // An exact "soldier_num" goes before the guess, which is marked "~"; a guess below 1
        // counts as none and gives "?". The hired number is handed over in both cases, but only a
        // number above 0 chooses the text about hired soldiers.
        xLabel("ArmyLimit").SetText(Localization.Get(hired > 0 ? "watchtower_hired" : "Watchtower_43",
            seen.ContainsKey("soldier_num") ? XUtil.ToFormatString(seen.GetInt64("soldier_num"), 1)
            : guess >= 1 ? "~" + XUtil.ToFormatString(guess, 1) : Unknown, "~" + XUtil.ToFormatString(hired, 1)));
        xSubObject("SoldierList").SetActive(true);
        // Takes the best source there is: exact counts, then guesses with "~", then bare kinds
        // with "?", where kind "3" becomes the id "S3". Only a missing tree leads on to the next
        // source; an empty one ends the search with no rows.
        var rows = Counts("soldier", "") ?? Counts("soldier_info_e", "~") ?? kinds.ConvertAll(static kind => ("S" + kind, Unknown));
        xSubObject("ArmyDes").SetActive(IsHidden(seen, "soldier_type"));
        xWidget<XList>("SoldierList").Fill(rows, static (row, kind) =>
        {
            row.GetWidget<Sprite>("Icon").SetSpriteName("Mini" + kind.Item1);
            row.GetWidget<Label>("SoldierName").SetTextKey(ConfigManager.GetTable("soldier").GetString(kind.Item1 + ".name"));
            row.GetWidget<Label>("SoldierNum").SetText(kind.Item2);
        });
        // Three rows ask for 3 * 56 = 168. The list is still active here and is hidden only
        // afterwards, when it has no rows.
        xSubObject("UI").FitTo(xWidget<ScrollView>("SoldierList"), rows.Count * RowHeight, Least);
        xSubObject("SoldierList").SetActive(rows.Count > 0);

        List<(string, string)>? Counts(string name, string about) => seen.GetSubJsonTree(name) is not { } counts ? null
            : counts.GetKeys().ConvertAll(id => (id, about + XUtil.ToFormatString(counts.GetInt64(id), 1)));
    }

    void ShowHeroes(JsonTree seen)
    {
        var count = seen.GetInt("hero_num");
        var head = seen.GetString("head");
        var isKnown = seen.GetSubJsonTree("hero") is not null;
        // A count of 0 is shown as "0" only if the "hero" tree is there; without the tree it means
        // that nobody could tell, so "?" stands.
        xLabel("HeroToPlayNum").SetText(Localization.Get("Watchtower_45", count > 0 || isKnown ? $"{count}" : Unknown));
        xSubObject("HeroDes").SetActive(IsHidden(seen, "hero"));
        xSubObject("HeroList").SetActive(isKnown);
        // False sorts before true, so the hero whose id is the sender's head comes first, and the
        // others keep their order because OrderBy is stable.
        var heroes = seen.GetTree("hero").Select(static hero =>
        {
            // The march's own values are laid over the hero's configuration. Merging into a clone
            // keeps them out of the shared table, and a hero without configuration starts from an
            // empty record.
            var record = ConfigManager.GetConfig("hero")?.GetSubJsonTree(hero.Key)?.Clone() ?? new();
            record.Merge((JsonTree)hero.Value!);
            record["id"] = hero.Key;
            return record;
        }).OrderBy(hero => hero.GetString("id") != head).ToList();
        xWidget<XList>("HeroList").Fill(heroes, (box, hero) =>
            box.GetComponent<XHeroHead>()!.SetHead(hero, true, true, head, false, false, false));
    }
}

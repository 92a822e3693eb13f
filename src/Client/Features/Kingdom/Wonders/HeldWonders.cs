namespace Crownmere;

/// <summary>The wonders that the player's alliance holds. There is a screen for each world map; a row leads to its wonder.</summary>
public abstract class HeldWonders : XUI
{
    protected const string Held = "group.wonder";

    const int LeastHeight = 260;

    protected const string Idle = Tints.Quiet, InForce = Tints.Better;

    public override void OnShow(XEvent e) => UpdateUI();

    /// <summary>Fills a row with what is its own on this world map.</summary>
    protected abstract void ShowRow(GameObject row, JsonTree wonder);

    protected virtual void UpdateUI()
    {
        var wonders = Player.GetSubJsonTreeList(Held);
        xWidget<XList>("xlist").Fill(wonders, (row, wonder) =>
        {
            var cfg = WorldController.GetWonderCfg(wonder.GetString("wonderId")) ?? JsonTree.Empty;
            var isContested = wonder.GetInt("status") == 1;
            row.Name = wonder.GetString("wonderId");
            row.GetWidget<Sprite>("icon").SetSpriteName(cfg.GetString("pic_key"), 92, 76);
            row.GetWidget<Sprite>("type_icon").SetSpriteName(isContested ? "icon_zhengduozhuangtai" : "icon_hepingzhuangtai");
            // A row that showed another wonder before must not go on counting for that one.
            var clock = row.GetWidget<XCountdown>("lb_time");
            clock.StopCountDown();
            clock.Label?.SetText("");
            if (LeftTime(wonder) is > 0 and var left)
                clock.StartCountdown(left, null);
            row.GetElement("btn").SetListener(_ =>
            {
                CloseUI();
                UIMgr.instance.CloseUI("StrongestUnionUI");
                UIWorldMap.ShowAndMove(cfg.GetInt("pos.x"), cfg.GetInt("pos.y"), k: wonder.GetInt("kid"));
            });
            ShowRow(row, wonder);
        });
        xWidget<XList>("xlist").Layout(false);
        xWidget<EmptyState>("nobody").Show(wonders.Count == 0);
        topFrame!.FitTo(xWidget<ScrollView>("view"), xWidget<XList>("xlist").GetComponent<Widget>()!.Height, LeastHeight);
    }

    /// <summary>Seconds until its contest ends, or the next one begins.</summary>
    protected virtual int LeftTime(JsonTree wonder) =>
        SecondsTo(wonder.GetInt64(wonder.GetInt("status") == 1 ? "pkEndTime" : "nextOpenTime"));

    protected static int SecondsTo(long time) => (int)(time - Now);

    /// <summary>Its name, with its kingdom when that is another one. The places of the empire are known by their names.</summary>
    protected static string NameOf(JsonTree wonder, int home, bool showsHome)
    {
        var row = WorldController.GetWonderCfg(wonder.GetString("wonderId")) ?? JsonTree.Empty;
        var (k, name) = (wonder.GetInt("kid"), Localization.Get(row.GetString("name_key")));
        var isOfEmpire = row.GetEnum<WonderType>("type") is WonderType.EmpireCapital or WonderType.EmpireFortress;
        return k == 0 || isOfEmpire || k == home && !showsHome ? name
            : k == home ? $"#{k} {name} " : $"#{k} {name} ({Localization.Get("Maincity_306")})";
    }
}

/// <summary>The wonders that the player's alliance holds on the first world map.</summary>
public sealed class UIStrongestUnionWonder : HeldWonders
{
    public static void Show() =>
        UIMgr.instance.ShowUI(GlobalManager.IS_NEW_MAP ? "StrongestUnionWonderUI_new_map" : "StrongestUnionWonderUI");

    protected override void ShowRow(GameObject row, JsonTree wonder)
    {
        row.GetWidget<Label>("name").SetText(NameOf(wonder, Player.GetInt("k"), false));
        var lines = wonder.GetEnum<WonderType>("type") == WonderType.Big ? []
            : TitleController.GetEffectsDesc(wonder.GetString("wonderId"), wonder.GetInt("isAlone"));
        row.GetWidget<Label>("buff1").SetText(lines.ElementAtOrDefault(0) ?? "");
        row.GetWidget<Label>("buff2").SetText(lines.ElementAtOrDefault(1) ?? "");
    }
}

/// <summary>
/// The wonders, temples and bridges that the player's alliance holds, and what each gives. Bonuses of a wonder that its land doesn't reach
/// sleep, and in the ancient realm each counts once for all strongholds of a kind.
/// </summary>
public sealed class UIStrongestUnionWonder_new_map : HeldWonders
{
    const int RowHeight = 116, LineHeight = 24;

    /// <summary>Which bonuses the rows so far have shown, by the kind of wonder.</summary>
    readonly HashSet<(WonderType, string)> m_counted = [];

    public override void OnStart() => RefreshOn(Held);

    protected override void Refresh() => UpdateUI();

    protected override void UpdateUI()
    {
        m_counted.Clear();
        base.UpdateUI();
    }

    protected override int LeftTime(JsonTree wonder) =>
        wonder.GetInt("isOccupy") == 0 && wonder.GetInt64("connectBuffTime") is >= 1 and var joined
            ? SecondsTo(joined) : base.LeftTime(wonder);

    protected override void ShowRow(GameObject row, JsonTree wonder)
    {
        var (id, k) = (wonder.GetString("wonderId"), wonder.GetInt("kid"));
        // His kingdom stays his, wherever his city stands in a season.
        var home = k == WorldMap.GetHomeKid() ? k : Lord.k;
        var type = WorldController.GetWonderCfg(id)?.GetEnum<WonderType>("type") ?? WonderType.None;
        var isAncient = WorldController.GetAncientCfg(id) is not null;
        var isTemple = type is WonderType.Temple or WonderType.TypeAncientTemple;
        var (isAlone, isContested) = (wonder.GetInt("isAlone") == 1, wonder.GetInt("status") == 1);
        var color = isContested && !isTemple || k != home ? Idle : InForce;
        var (lines, isDoubled) = (new List<string>(), false);
        if (type == WonderType.Big)
            lines.AddRange(TitleController.GetEffectsDesc(id, wonder.GetInt("isAlone")).Select(line => $"{color}{line}[-]"));
        else if (isTemple)
            lines.AddRange((isAncient ? Blessings(wonder) : Blessings(wonder).Take(2))
                .Select(line => $"{(isAncient ? wonder.GetInt("isOccupy") == 1 ? InForce : Idle : color)}{line.Name} +{line.Amount}[-]"));
        else
            lines = Strongholds(wonder, id, type, isAncient, out isDoubled);

        row.GetWidget<Label>("name").SetText(NameOf(wonder, home, true)
            + (isAlone && type != WonderType.Big && !isTemple ? $" {InForce}({Localization.Get("buff_en_effect")})[-]" : ""));
        row.GetWidget<XList>("buffList").Fill(lines, static (line, text) => line.GetWidget<Label>("Label").SetText(text));
        row.GetElement("timer").SetActive(type != WonderType.CheckPoint);
        row.GetElement("tips").SetActive(isDoubled);
        row.GetElement("tips").SetTip(static () => UITip.ShowTextTip(Localization.Get("onlyOneBuff")));
        row.GetElement("btn_reward").SetActive(type == WonderType.TypeAncientTemple);
        if (type == WonderType.TypeAncientTemple)
            ShowGift(row, id);
        row.GetComponent<Widget>()!.Height = RowHeight + Math.Max(0, lines.Count - 2) * LineHeight;
    }

    /// <summary>The bonuses of now; a temple that has none yet gives those of its title.</summary>
    static IEnumerable<EffectLine> Blessings(JsonTree temple) =>
        EffectLine.OfBlessings(temple.GetIntList("buff_ids")).ToList() is { Count: > 0 } blessings
            ? blessings
            : ConfigManager.GetRow("ancient_title", temple.GetString("wonderId")).Values.OfType<JsonTree>()
                .Where(static entry => entry.GetInt("round") == 1 && entry.GetInt("judge") == 1).SelectMany(EffectLine.Of);

    List<string> Strongholds(JsonTree wonder, string id, WonderType type, bool isAncient, out bool isDoubled)
    {
        var (isContested, isJoined) = (wonder.GetInt("status") == 1, wonder.GetInt("inConnect") == 1);
        // Bonuses of a place that was lost go on for a while.
        var isEnding = wonder.GetInt("isOccupy") == 0 && wonder.GetInt64("connectBuffTime") is >= 1 and var end && Now < end;
        var always = isEnding ? Idle : isContested ? "" : InForce;
        var withLand = isContested ? always : isEnding ? InForce : isJoined ? always : Idle;
        var sleeps = !isContested && !isJoined;
        var lines = new List<string>();
        isDoubled = false;
        foreach (var (kind, tint, isAsleep) in new[] { (1, always, false), (2, withLand, sleeps) })
            foreach (var (line, key) in TitleController.GetEffectsDescByET(id, out var keys, kind, wonder.GetInt("isAlone")).Zip(keys))
            {
                var isAgain = !m_counted.Add((type, key)) && isAncient;
                isDoubled |= isAgain;
                var text = line + (isAgain || isAsleep ? $" ({Localization.Get("buff_invalid")})" : "");
                lines.Add((isAgain ? Idle : tint) is { Length: > 0 } color ? $"{color}{text}[-]" : text);
            }
        return lines;
    }

    void ShowGift(GameObject row, string id)
    {
        var waits = WorldMap.TempleRewardState(id) == 1;
        var clock = row.GetWidget<XCountdown>("countdown");
        clock.StopCountDown();
        if (waits)
            clock.Label?.SetTextKey("HolyWarJustReward");
        else
            clock.StartCountdown(TimeMgr.instance.GetNextDayStartTimeStamp() - Now, XCountdown.MODE.H_M_S,
                () => Alliance.GetMyUnionInfo(WhileOpen(_ => UpdateUI())), isResetLabelColor: false);
        row.GetElement("btn_reward").SetPossible(waits);
        row.GetElement("btn_reward").SetListener(_ =>
        {
            if (WorldMap.TempleRewardState(id) == 1)
                UITempleReward.Show(id, 1, WorldMap.TempleState(id), WhileOpen(_ => UpdateUI()));
        });
    }
}

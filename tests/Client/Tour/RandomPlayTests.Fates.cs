using Crownmere.Server;

namespace Crownmere.Tests;

public abstract partial class RandomPlay
{
    /// <summary>The pack of items that stand for something else, such as points.</summary>
    const int NotInBag = 99;

    /// <summary>So many steps from his castle he looks for something to do.</summary>
    const int Around = 8;

    /// <summary>Of so many visits one leads out to the map, and of so many others one to the calendar.</summary>
    const int GoOutEvery = 6, CalendarEvery = 6;

    /// <summary>The castle of a newcomer at the beginning of each chapter but the first.</summary>
    static readonly int[] s_castles = [12, 16, 20, 25, 30];

    /// <summary>
    /// What others and the world do to a lord, as the server's console knows it; one of the words between bars is chosen.
    /// </summary>
    static readonly string[] s_fates =
    [
        "gift ITEM 1|20|500", "gift ITEM 1|20|500", "gift W|F|S|I|G 100000", "fall SOLDIER 1|1000", "reinforce", "attack 1|600", "burn",
        "roam", "events EVENT start|claim|end", "events EVENT start|claim|end", "events EVENT start|claim|end", "contest", "win 100|101",
        "realm 90|91|92", "join 90|91|92", "empire start|end", "war prepare|open|end|over", "mines start|burst|end", "battle 1|3|6",
        "rebels call|wave", "muster", "besiege", "siege", "plant", "raise", "help", "egg", "chest", "merit 500", "impeach", "merger",
        "applicant", "expel", "post 1|6|7|8|9", "plead", "befriend", "letter hello", "chat hello", "challenge", "capture", "seize",
        "lover LOVER", "child baby_3|adult_1|Knight_2", "offer", "woo", "essence 1|3|5", "mourn 1|2|3|4 SOLDIER 500", "crown 1|2|5",
        "grace 20 600",
        "boss 1|50", "cart RW1 3", "cardwish", "hallow 1|2", "defeat", "helpdesk", "mail",
    ];

    /// <summary>Screens for a piece that the lord wears; a random one may have taken it off.</summary>
    static readonly string[] s_smithy = ["LordEquipOperationUI", "LordEquipStrengthenSuccessUI", "ForgeAncientEquipUI"];

    readonly Dictionary<string, int> m_visits = [];

    /// <summary>Samples that show what the player hasn't got.</summary>
    readonly HashSet<string> m_pretending = [];

    /// <summary>Time goes on: every event begins, and a newcomer has grown.</summary>
    void BeginChapter(int number)
    {
        m_steps.Add($"chapter {number}");
        // What a newcomer has grown into is as real as his beginning.
        m_isReal = number == 0 || number % 2 == 0 == m_isVeteran;
        (Lag, Losses) = m_isReal ? (0, 0) : (SlowLine, 1);
        if (m_isVeteran || number > 0)
            foreach (var key in Server.Tables["event_schedule"].GetKeys())
                Server.Console.Run($"events {key} start");
        if (!m_isVeteran && number > 0)
            Server.InTurn(() => Grow(Server.Players.Take(TheLord), s_castles[(number - 1) % s_castles.Length], isFirst: number == 1));
        Begin();
    }

    void Begin()
    {
        // The game leaves a battle before anybody logs in, or its end would still count for him. It may only be on its way.
        Settle();
        Screens.ResetAllUI();
        if (!HasLeftTheGame && GlobalManager.currentState?.name != GlobalManager.SN_CITY)
        {
            GoHome();
            Screens.ResetAllUI();
        }
        LogIn();
        GoHome();
    }

    /// <summary>Gives him the city and the alliance of a veteran, with a lower castle.</summary>
    void Grow(Player lord, int castle, bool isFirst)
    {
        if (isFirst)
            Server.Actions.Group<Alliances>().MakeVeteran(lord);
        Server.Actions.Group<BuildingActions>().MakeVeteran(lord);
        if (lord.State.GetInt("lord.lv") < 2 * castle)
        {
            lord.State.SetInt("lord.lv", 2 * castle);
            lord.State.SetInt64("lord.exp", Server.Tables["lord_exp"].GetInt64($"{2 * castle}"));
        }
        foreach (var building in lord.State.GetSubJsonTree("maincity.building_list")!.Values.OfType<JsonTree>())
            if (Server.Tables["building"].GetSubJsonTree($"{building.GetString("build_id")}.{castle}") is not null)
                building["build_lv"] = castle;
    }

    /// <summary>Something happens that the player hasn't done.</summary>
    void Befall(Random chance)
    {
        var fate = string.Join(' ', chance.Pick(s_fates).Split(' ').Select(Choose));
        m_steps.Add("server " + fate);
        Server.Console.Run(fate);
        Step(0.5f);

        string Choose(string word) => word switch
        {
            "ITEM" => OneOf(Server.Tables["item"], static item => item.GetInt("pack") != NotInBag),
            "SOLDIER" => OneOf(Truth.GetSubJsonTree("soldier_list")),
            "EVENT" => OneOf(Server.Tables["event_schedule"]),
            "LOVER" => OneOf(Server.Tables["girls"]),
            _ => chance.Pick(word.Split('|')),
        };

        string OneOf(JsonTree? table, Predicate<JsonTree>? fits = null)
        {
            var keys = table?.GetKeys().FindAll(key => fits?.Invoke(table.GetSubJsonTree(key)!) != false) ?? [];
            return keys.Count > 0 ? chance.Pick(keys) : "";
        }
    }

    static bool IsDressed => !Game.Gear.GetSingleLordEquipOn(ELordEquipType.WEAPON).IsEmpty()
        && !Game.Gear.GetSingleLordEquipOn(ELordEquipType.RING).IsEmpty()
        && !Game.Gear.GetSingleLordAncientEquipOn(ELordEquipType.ARMOR).IsEmpty();

    /// <summary>
    /// Goes into a feature that is open to him. A veteran, who has all that samples need, also sees what he has seen least.
    /// </summary>
    void Visit(Random chance)
    {
        if (GlobalManager.currentState?.name != GlobalManager.SN_CITY)
            return;
        if (chance.Next(GoOutEvery) == 0)
        {
            GoOut(chance);
            return;
        }
        var features = Server.Tables["f_funtion_unlock_h5"].GetKeys()
            .FindAll(static feature => FeatureDoors.Leads(feature) && Game.Features.CheckFeatureIsUnlock(feature));
        if (!m_isVeteran || m_isReal || chance.Next(3) == 0)
        {
            // From the calendar it's one tap to each event.
            var feature = chance.Next(CalendarEvery) == 0 ? "ACTIVITY_CALENDAR"
                : features.MinBy(feature => (m_visits.GetValueOrDefault(feature), chance.Next()))!;
            m_visits[feature] = m_visits.GetValueOrDefault(feature) + 1;
            m_steps.Add("feature " + feature);
            FeatureDoors.Open(feature, null);
            Step(0.5f);
            return;
        }
        string[] closed = IsDressed ? s_gates : [.. s_gates, .. s_smithy];
        var sample = Samples.Names.Except(m_pretending)
            .Where(name => !name.StartsWith("Gallery") && !name.EndsWith("at the gate") && !closed.Contains(Samples.ScreenOf(name)))
            .OrderBy(name => (m_seen.GetValueOrDefault(Samples.ScreenOf(name)), chance.Next())).First();
        m_steps.Add("open " + sample);
        Samples.Open(sample);
        Step(0.5f);
        Settle();
        if (Differences().Count == 0)
            return;
        m_pretending.Add(sample);
        Begin();
    }

    /// <summary>Goes to something on the map near his castle, since armies leave from there.</summary>
    void GoOut(Random chance)
    {
        var (k, x, y) = (Player.GetInt("k"), Player.GetInt("x"), Player.GetInt("y"));
        m_steps.Add("go out");
        UIWorldMap.ShowAndMove(x, y, k: k);
        Step(1);
        Settle();
        var near = Enumerable.Range(1, Around).SelectMany(steps => MapCells.Ring(x, y, steps))
            .Select(cell => Game.WorldMap.GetMapGridData(k, cell.X, cell.Y)).OfType<JsonTree>().ToList();
        if (near.Count == 0)
            return;
        var cell = chance.Pick(near);
        m_steps.Add($"look at {cell.GetInt("x")} {cell.GetInt("y")}");
        UIWorldMap.OpenCell(cell);
        Settle();
    }
}

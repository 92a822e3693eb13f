using ZemPb3;

namespace Crownmere.Server;

/// <summary>Tells lords in reports what their armies have done, and what was done to them.</summary>
public sealed partial class ArmyReports(GameServer server) : ActionGroup(server)
{
    const int Attacker = 1, Defender = 2;

    static readonly string[] s_ofHero = ["id", "lv", "star", "quality", "skin_id"];

    /// <summary>Counts a fight for both sides, and tells them and their allies how it went.</summary>
    internal void Tell(FightResult fight)
    {
        Group<WarDeeds>().Count(fight);
        var (one, other) = (fight.Attackers, fight.Defenders);
        Group<Overview>().MarkBattle(fight.Place, isWar: true);
        var (attackers, defenders) = (Together(one), Together(other));
        // Traps fight alone too.
        var isEmpty = Sum(defenders, "sum") + Sum(other.Traps, "sum") == 0;
        var content = JsonTree.Create("win", fight.IsWon ? Attacker : Defender, "build_empty", isEmpty ? 1 : 0,
            "reward", fight.Loot,
            "map_type", Kingdoms.At(fight.Place.K, fight.Place.X, fight.Place.Y)?.Tp ?? (int)MAP_TP.CITY,
            $"{Attacker}", Describe(one, Losses(defenders), traps: Losses(other.Traps)),
            $"{Defender}", Describe(other, Losses(attackers), true));
        content.SetBool($"{Attacker}.captureLord", fight.IsLordCaught);
        if (fight.WhyLordIsFree is { } why)
            content.SetString($"{Attacker}.why_free", why);
        var title = isEmpty ? MailActions.Line("report_undefended", other.Lord.Name, TagOf(other.Lord))
            : MailActions.Line("report_fight", one.Lord.Name, other.Lord.Name);
        // Each attacker carries his own spoils; the defenders have lost all of them.
        var lost = fight.Loot.Clone();
        one.Helpers.ForEach(helper => lost.AddNumberic(helper.Loot));
        foreach (var (army, side, loot) in new[] { (one, Attacker, fight.Loot), (other, Defender, lost) })
        {
            var lord = army.Lord;
            (content["side"], content["reward"]) = (side, loot);
            var isWon = fight.IsWon == (side == Attacker);
            var place = Place(side == Attacker ? isWon ? "report_attack_won" : "report_attack_lost" : isWon
                ? "report_defence_won" : "report_defence_lost", fight.Place);
            SendTo(lord, army.Soldiers);
            if (Alliances.Of(lord) is { } alliance)
                foreach (var ally in Server.Players.WithAccount.Where(ally => ally != lord && alliance.Has(ally.Id)
                    && !army.Helpers.Exists(helper => helper.Lord.Id == ally.Id)).ToList())
                    Send(Server.Players.Take(ally), ReportKind.Fight, place, title, content, EnumEmailType.UnionBattleEmail);
            // Who has strengthened his own army reads it once.
            foreach (var helper in army.Helpers.Where(helper => helper.Lord != lord).DistinctBy(static helper => helper.Lord))
            {
                content["reward"] = side == Attacker ? helper.Loot : lost;
                SendTo(helper.Lord, helper.Soldiers);
            }

            // When nobody of an army is left standing, its lord can't know how the enemy has fared.
            void SendTo(Player reader, JsonTree soldiers)
            {
                var saved = Group<ChurchActions>().SavedNow(reader);
                content["church_water"] = saved;
                if (side == Attacker && Sum(soldiers, "sum") is > 0 and var all && Sum(soldiers, "hurt") + Sum(soldiers, "dead") == all)
                    Send(reader, ReportKind.Fight, place, MailActions.Line("report_lost_army"),
                        JsonTree.Create("win", 0, "side", 0, "church_water", saved, "total", Total(soldiers)));
                else
                    Send(reader, ReportKind.Fight, place, title, content);
            }
        }
    }

    /// <summary>Tells all who fought against a lair how it went, and what each of them gets.</summary>
    /// <param name="pack">Who lives there by their kinds, and how many of each have fallen.</param>
    /// <param name="share">What the lord of the first army gets.</param>
    /// <returns>The report of each lord.</returns>
    internal List<(Player Lord, JsonTree Report)> TellLair(FightSide army, bool isWon, int k, MapCellData lair, Host pack, JsonTree share)
    {
        Group<Overview>().MarkBattle((k, lair.X, lair.Y), isWar: false);
        return [Tell(army.Lord, share), .. army.Helpers.Select(helper => Tell(helper.Lord, helper.Loot))];

        (Player, JsonTree) Tell(Player lord, JsonTree goods)
        {
            var mail = AgainstGuards(army, isWon, (k, lair.X, lair.Y), lair, pack, goods, lair.Info.Id);
            mail["reward_des"] = isWon ? "report_lair_share" : "report_no_spoils";
            Mail.Send(lord, mail);
            return (lord, mail);
        }
    }

    /// <summary>Tells all who fought against those who live at a wonder how it went.</summary>
    internal void TellGuards(FightSide army, bool isWon, MapCellData wonder, Host guards)
    {
        Group<Overview>().MarkBattle((wonder.K, wonder.X, wonder.Y), isWar: true);
        foreach (var lord in army.Lords)
            Mail.Send(lord,
                AgainstGuards(army, isWon, (wonder.K, wonder.X, wonder.Y), wonder, guards, new(), $"wonder_{wonder.Info.Id}"));
    }

    /// <summary>Tells a lord whose souls have left the church, and for whom they have made room.</summary>
    internal void TellSouls(Player lord, JsonTree gone, JsonTree kept)
    {
        var mail = Letter(ReportKind.Souls, MailActions.Line("report_souls_title"), MailActions.Line("report_souls_line"),
            JsonTree.Create("out_soul", gone, "in_soul", kept));
        mail["content"] = "report_souls_text";
        Mail.Send(lord, mail);
    }

    /// <summary>Tells two lords of goods that one has sent the other.</summary>
    internal void TellTransport(Player from, Player to, JsonTree goods)
    {
        foreach (var (reader, other, line, name) in new[] { (to, from, "mail_function_170", "from_name"),
            (from, to, "mail_function_64", "to_name") })
        {
            var mail = Letter(ReportKind.Transport, MailActions.Line("report_transport"), MailActions.Line(line, other.Name), null);
            mail["content_arr"] = new List<JsonTree> { JsonTree.Create("pos", Position(Castles.Place(other)), "item_list", goods,
                name, other.Name, "date", Now) };
            Mail.Send(reader, mail);
        }
    }

    /// <summary>Tells a lord what his hunters did to a monster. What it guarded lies in the report.</summary>
    /// <param name="hunter">Whose hunters they are.</param>
    /// <param name="march">They themselves.</param>
    /// <param name="monster">What they met.</param>
    /// <param name="losses">What has become of each kind of soldiers: "sum", "hurt" and "dead".</param>
    /// <param name="before">How healthy the monster was, in percent.</param>
    /// <param name="health">What is left of that.</param>
    /// <param name="reward">What it guarded; nothing when it lives.</param>
    /// <param name="title">The text above it, when that is another one than for monsters.</param>
    internal void TellHunt(Player hunter, March march, MapCellData monster, JsonTree losses, double before, double health, JsonTree reward,
        string? title = null)
    {
        var attacks = hunter.Notes.AddInt("hunts", 1);
        var lord = Describe(hunter);
        lord.Merge(JsonTree.Create("atk_num", attacks, "real_num", hunter.Notes.AddInt("hunts_won", health == 0 ? 1 : 0)));
        var gains = ArmyGains.Of(Server, march);
        var buffs = JsonTree.Create(AttackActions.Hunting, gains.Gain(AttackActions.Hunting, Now));
        if (gains.Gain(AttackActions.HuntingForGood, Now) is > 0 and var more)
            buffs[AttackActions.HuntingForGood] = more;
        var content = JsonTree.Create("hero", Heroes(hunter, march.Heroes), "soldier", losses, "lord", lord, "buff", buffs,
            "boss", JsonTree.Create("id", monster.Info.Id, "lv", monster.Lv, "isAncient", 0, "rate", Math.Round(health, 2),
                "de_rate", Math.Round(before - health, 2)));
        var place = (march.K, monster.X, monster.Y);
        var mail = Letter(ReportKind.Hunt, Place("report_hunt", place),
            MailActions.Line(title ?? (health == 0 ? "report_hunt_won" : "report_hunt_lost"),
                MailWord.Key($"monster_{monster.Info.Id}"), $"{monster.Lv}"), content);
        mail.Merge(JsonTree.Create("row", "hunter_mail", "pos", Text(place), "win", health == 0 ? 1 : 0, "reward", reward));
        Mail.Send(hunter, mail);
    }

    /// <summary>Tells a lord that his army comes home with nothing.</summary>
    /// <param name="why">Text key.</param>
    internal void TellMissed(Player owner, (int K, int X, int Y) place, string why, string title) => Mail.Send(owner,
        JsonTree.Create("preview1", MailActions.Line(title), "preview2", Place("report_missed_at", place),
            "content", MailActions.Line(why)));

    /// <summary>Tells a lord what an army has gathered, and with what the villages there have thanked him.</summary>
    internal void TellGathering(Player owner, March march, JsonTree thanks)
    {
        var place = (march.K, march.Target.X, march.Target.Y);
        var mail = Letter(ReportKind.Gathering, Place("report_gathered", place),
            MailActions.Line("res_point_" + march.State.GetString("mapInfoId")), null);
        List<JsonTree> goods =
        [
            JsonTree.Create("pos", Position(place), "item_list", march.Goods, "resourceId", march.State["mapInfoId"],
                "resourceLv", march.State["lv"], "date", Now),
        ];
        if (thanks.Count > 0)
            goods.Add(JsonTree.Create("pos", Position(place), "item_list", thanks, "villages", 1, "date", Now));
        mail["content_arr"] = goods;
        Mail.Send(owner, mail);
    }

    /// <summary>A lord as reports show him.</summary>
    internal JsonTree Describe(Player lord)
    {
        var (looks, alliance, (k, x, y)) = (lord.State.GetSubJsonTree("lord")!, Alliances.Of(lord), Castles.Place(lord));
        return JsonTree.Create("uid", looks["uid"], "uidk", lord.Key, "name", lord.Name, "head", looks["head"],
            "p_head", looks["p_head"],
            "headBox", looks["headBox"], "lordShow", looks["lordShow"], "lv", looks["lv"], "k", k, "x", x, "y", y,
            "g_shortname", TagOf(lord), "gname", alliance?.State.GetString("g_name"), "g_status", alliance?.PostOf(lord.Id) ?? 0);
    }

    /// <summary>A report of a fight against somebody who is no lord.</summary>
    JsonTree AgainstGuards(FightSide army, bool isWon, (int K, int X, int Y) place, MapCellData cell, Host guards, JsonTree share,
        string title)
    {
        var (soldiers, leader) = (SoldiersOf(guards), Position(place));
        leader.Merge(JsonTree.Create("id", cell.Info.Id, "lv", cell.Lv));
        var content = JsonTree.Create("win", isWon ? Attacker : Defender, "side", Attacker, "reward", share, "map_type", cell.Tp,
            $"{Attacker}", Describe(army, Losses(soldiers)),
            $"{Defender}", JsonTree.Create("lord", leader, "total", Total(soldiers, guards.Broken),
                "soldier_info", new List<JsonTree> { JsonTree.Create("kill", Losses(Together(army)), "soldier", soldiers) }));
        return Letter(ReportKind.Fight, Place(isWon ? "report_attack_won" : "report_attack_lost", place), MailActions.Line(title), content);
    }

    /// <summary>One side of a fight.</summary>
    /// <param name="traps">How many of the enemy's traps have done their work.</param>
    JsonTree Describe(FightSide side, long kills, bool isDefending = false, long traps = 0)
    {
        var lord = Describe(side.Lord);
        lord["on"] = side.IsLed;
        lord["soldier_formation"] = side.Formation > 0 ? side.Formation : side.Lord.State.GetInt("soldier_formation", 1);
        var (buffs, running) = (new JsonTree(), new List<JsonTree>());
        foreach (var (key, row) in Server.Tables["tolvar_buff_type"])
        {
            if ((row as JsonTree)?.GetInt("type_show") == 3 && side.Gains.Gain(key, Now) is > 0 and var bonus)
                buffs[key] = bonus;
            running.AddRange(side.Lord.State.GetSubJsonTreeList("time_buff." + key).Where(buff => buff.GetInt64("endTime") > Now)
                .Select(buff => JsonTree.Create("from_id", "1", "effectId", key, "add", buff["add"],
                    "endTime", buff["endTime"])));
        }
        var all = Together(side);
        var armies = side.Armies.ConvertAll(army => Army("name", army.Lord.Name, army.Soldiers));
        if (!side.Hired.IsEmpty())
            armies.Add(Army("title", "report_hired", side.Hired));
        // When several defend, readers expect the sum of all before them.
        if (isDefending && armies.Count > 1)
            armies.Insert(0, JsonTree.Create("title", "word_dSide", "kill", kills, "soldier", all));
        var told = JsonTree.Create("lord", lord, "buff", buffs, "time_buff", running, "hero", Heroes(side.Lord, side.Heroes),
            "total", Total(all, side.Broken, side.Lords.Count()), "soldier_info", armies,
            "soldierFormationId", lord.GetString("soldier_formation"), "castleSkin", Group<CastleSkinActions>().WornBy(side.Lord),
            "marchSkin", Group<MarchSkinActions>().WornBy(side.Lord), "signSkin", Group<SignSkinActions>().WornBy(side.Lord),
            "geniusPresetsId", LordTalentActions.PageOf(side.Lord, side.Gains.Pages.Talents),
            "equipPageId", OutfitActions.PageOf(side.Lord, side.Gains.Pages.Outfit));
        if (side.AreMostAway)
            told.SetInt("total.away", 1);
        if (!side.Traps.IsEmpty())
            (told["trap"], told["total_trap"]) = (side.Traps, JsonTree.Create("trap_num", Sum(side.Traps, "sum"),
                "hurt", Sum(side.Traps, "hurt"), "dead", Sum(side.Traps, "dead")));
        return told;

        JsonTree Army(string key, string name, JsonTree soldiers)
        {
            var army = JsonTree.Create(key, name, "kill", ShareOf(side, soldiers, kills), "soldier", soldiers);
            if (traps > 0)
                army["kill_trap"] = ShareOf(side, soldiers, traps);
            return army;
        }
    }

    /// <summary>Those who fought together share what they have achieved. Where only traps did, it is all their lord's.</summary>
    internal static long ShareOf(FightSide side, JsonTree soldiers, long count) =>
        Sum(Together(side), "sum") is > 0 and var all ? count * Sum(soldiers, "sum") / all : count;

    /// <summary>The traps of a city after a fight. Those that have done their work can be mended.</summary>
    internal static JsonTree TrapsOf(Host traps)
    {
        var all = new JsonTree();
        foreach (var id in traps.Soldiers.GetKeys())
            all[id] = JsonTree.Create("sum", traps.Soldiers[id], "hurt", traps.Fallen.GetInt64(id), "dead", 0);
        return all;
    }

    /// <summary>The soldiers of a side and of those who fought for it.</summary>
    internal static JsonTree Together(FightSide side)
    {
        var all = side.Hired.Clone();
        foreach (var (_, soldiers, _) in side.Armies)
            foreach (var id in soldiers.GetKeys())
                foreach (var what in soldiers.GetSubJsonTree(id)!.GetKeys())
                    all.AddInt64($"{id}.{what}", soldiers.GetInt64($"{id}.{what}"));
        return all;
    }

    /// <param name="broken">How much of all that the side could bear is gone.</param>
    JsonTree Total(JsonTree soldiers, double broken = 1, int lords = 1) =>
        JsonTree.Create("soldier_num", Sum(soldiers, "sum"), "hurt", Sum(soldiers, "hurt"), "dead", Sum(soldiers, "dead"),
            "risen", Sum(soldiers, "risen"), "broken", broken, "pk_man", lords,
        // The wounded don't count for a lord's power either until they are healed.
        "destrength", soldiers.GetKeys().Sum(id => Server.Tables["soldier"].GetInt64(id + ".strength")
            * (soldiers.GetInt64(id + ".hurt") + soldiers.GetInt64(id + ".dead"))));

    /// <summary>How many of an army were beaten.</summary>
    internal static long Losses(JsonTree soldiers) => Sum(soldiers, "hurt") + Sum(soldiers, "dead") + Sum(soldiers, "risen");

    static long Sum(JsonTree soldiers, string what) => soldiers.GetKeys().Sum(id => soldiers.GetInt64($"{id}.{what}"));

    static JsonTree Heroes(Player lord, IEnumerable<string> ids)
    {
        var heroes = new JsonTree();
        foreach (var id in ids)
            if (lord.State.GetSubJsonTree($"{HeroActions.Roster}.{id}") is { } hero)
                heroes[id] = JsonTree.Create([.. s_ofHero.SelectMany(key => new[] { key, hero[key] })]);
        return heroes;
    }

    string TagOf(Player lord) => Alliances.Of(lord)?.State.GetString("g_s_name") ?? "";

    void Send(Player to, ReportKind kind, JsonTree place, JsonTree title, JsonTree content,
        EnumEmailType category = EnumEmailType.BattleEmail)
    {
        var mail = Letter(kind, place, title, content);
        mail["type"] = (int)category;
        Mail.Send(to, mail);
    }

    static JsonTree Letter(ReportKind kind, JsonTree place, JsonTree title, JsonTree? content) =>
        JsonTree.Create("type", (int)EnumEmailType.BattleEmail, "tp", (int)kind, "preview1", place,
            "preview2", title, "content_arr", content);

    static JsonTree Place(string key, (int K, int X, int Y) place) => MailActions.Line(key, Text(place));

    static string Text((int K, int X, int Y) place) => $"K:{place.K} X:{place.X} Y:{place.Y}";

    static JsonTree Position((int K, int X, int Y) place) => JsonTree.Create("k", place.K, "x", place.X, "y", place.Y);
}

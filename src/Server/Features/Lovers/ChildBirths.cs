/*
 * Makes the records of new children, whether born of a lover, given by a command or set up for a
 * veteran. All three ways end in Add, which draws the skill, builds the id from the lord's key and
 * a running number, and stores the record in the list that ChildActions works on. Bear decides
 * before that whether there is a child at all, and with which gift.
 */
namespace Crownmere.Server;

/// <summary>How children come into the world.</summary>
public sealed class ChildBirths(GameServer server) : ActionGroup(server)
{
    /// <summary>
    /// Counts a lord's children in his notes. It numbers their ids, and tells Bear whether he has
    /// had one yet.
    /// </summary>
    const string Born = "children";

    /// <summary>After the first child, one of so many evenings brings another.</summary>
    const int EveningsToChild = 6;

    /// <summary>How many of a hundred children have each gift.</summary>
    static readonly int[] s_gifts = [38, 26, 17, 11, 6, 2];

    /// <summary>The children of a lord late in the game: name, stage, mother, gender, gift and level.</summary>
    static readonly (string Name, string Stage, int Mother, int Gender, int Gift, int Level)[] s_veteran =
    [
        ("", "baby_3", 4, 2, 3, 1), ("Robin", "baby_2", 2, 1, 2, 4), ("Elowen", "youth_4", 1, 2, 4, 9), ("Osric", "youth_1", 3, 1, 1, 11),
        ("Juliana", "adult_2", 2, 2, 2, 20), ("Magnus", "adult_1", 6, 1, 1, 14),
        ("Tristan", "Knight_2", 1, 1, 3, 36), ("Matilda", "Knight_1", 4, 2, 2, 30), ("Hugo", "Knight_1", 2, 1, 1, 24),
        ("Rowena", "Knight_4", 1, 2, 4, 55), ("Percival", "Knight_3", 3, 1, 2, 41), ("Cecily", "Knight_2", 4, 2, 1, 33),
    ];

    public override void MakeVeteran(Player player)
    {
        // Six of the veteran's twelve children are no knights yet, so they fill six of these eight
        // beds and Bear can still bring more.
        player.State.SetInt(ChildActions.Beds, 8);
        foreach (var (name, stage, mother, gender, gift, level) in s_veteran)
        {
            var child = Add(player, $"MM{mother}", gender, gift, stage, level);
            (child["OffspringName"], child["TrainNum"]) = (name, level % 4 + 1);
        }
        player.Receive(JsonTree.Create(ItemIds.TrainingTonic, 40, ItemIds.KnightsSeal, 12, "BOUQUET", 5, ChildActions.NewName, 2));
    }

    [Command("<stage>: everybody who is here gets a child, such as baby_3, adult_1 or Knight_2")]
    public string child(string arguments)
    {
        // An unknown stage is answered with the names of all stages.
        if (Server.Tables["child"].GetSubJsonTree(arguments) is not { } stage)
            return string.Join(' ', Server.Tables["child"].Keys);
        foreach (var player in Server.Players.TakePresent())
        {
            // The gift is the last digit of the stage, so "Knight_2" gives 2. The child starts one
            // level below the limit of its stage.
            var born = Add(player, "MM1", 1 + Server.Chance.Next(2), arguments[^1] - '0', arguments, stage.GetInt("lv_limit") - 1);
            born["OffspringName"] = "Robin";
        }
        return "";
    }

    /// <summary>A lover may have conceived. Gives the child's record, if there is one.</summary>
    internal JsonTree? Bear(Player player, string mother)
    {
        // Knights need no bed; growing children alone are counted against the limit.
        var young = ChildActions.All(player).Count(static child => ChildActions.KindOf(child) == ChildKind.Growing);
        if (CityOf(player).Level(City.Castle) < Rules.GetInt("unlock_child")
            || young >= player.State.GetInt(ChildActions.Beds)
            || player.Notes.GetInt(Born) > 0 && Server.Chance.Next(EveningsToChild) > 0)
            return null;
        // The shares are taken off the throw until it falls below zero. A 70 leaves 32, then 6,
        // then -11, which stops at index 2: gift 3 and stage "baby_3". The shares add up to 100
        // and the highest throw is 99, so the loop ends within the table; a smaller sum could run
        // past it.
        var (dice, gift) = (Server.Chance.Next(100), 0);
        while ((dice -= s_gifts[gift]) >= 0)
            gift++;
        return Add(player, mother, 1 + Server.Chance.Next(2), gift + 1, $"baby_{gift + 1}", 1);
    }

    /// <summary>A new child. Its id is like no other lord's child's.</summary>
    internal JsonTree Add(Player player, string mother, int gender, int gift, string stage, int level)
    {
        var number = player.Notes.AddInt(Born, 1);
        var pools = Server.Tables["child_skill_effect"].GetKeys();
        // A pool is drawn first and then a skill from it, so a skill's chance also depends on how
        // many share its pool.
        var pool = Server.Chance.Pick(pools);
        var skills = Server.Tables["child_skill_effect"].GetSubJsonTree(pool)!.GetKeys();
        var isKnight = stage.StartsWith("Knight", StringComparison.Ordinal);
        // The model joins the gender to what follows "MM" in the mother's id: a girl of MM4 gets
        // "g4". A knight starts with TitleStatus 1, by which KindOf and Helpers know him.
        var child = JsonTree.Create("OffspringId", $"{player.Key}_{number}", "OffspringName", "", "OffspringType", stage, "MumId", mother,
            "Gender", gender, "Level", level, "Exp", 0, "Qual", gift, "o_p", pool, "o_s", Server.Chance.Pick(skills),
            "model", (gender == 1 ? "b" : "g") + mother["MM".Length..], "TitleStatus", isKnight ? 1 : 0, "Status", 0, "proposeTime", 0L,
            "TrainNum", Server.Tables["lord_power"].GetInt("train.power_restore"), "TrainCD", Now, "MarriageShow", 0, "blessingVal", 0,
            "w_g_t", new JsonTree());
        player.State.SetSubJsonTree($"{ChildActions.List}.{child.GetString("OffspringId")}", child);
        return child;
    }
}

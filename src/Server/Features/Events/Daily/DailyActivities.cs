namespace Crownmere.Server;

/// <summary>Might above all: who grows stronger.</summary>
public sealed class MightDays(GameServer server) : DailyActivity(server, "1")
{
    const string Start = "sword";

    /// <summary>Power follows from all that a lord has, so no single deed tells of it.</summary>
    public override void Settle(Player player)
    {
        base.Settle(player);
        if (PlayOf(player) is not { } book)
            return;
        var power = player.State.GetInt64("lord.sword");
        if (!book.ContainsKey(Start))
            book[Start] = power;
        var gain = power - book.GetInt64(Start);
        if (gain > DoneOf(player))
            Reach(player, gain);
    }

    public override void Count(Player player, Deed deed, string what, long count) { }
}

/// <summary>Full barns: who gathers on the map.</summary>
public sealed class GatheringDays(GameServer server) : DailyActivity(server, "2");

/// <summary>A great host: who trains soldiers.</summary>
public sealed class TrainingDays(GameServer server) : DailyActivity(server, "3");

/// <summary>Heroes wanted: who draws lots in the tavern.</summary>
public sealed class TavernDays(GameServer server) : DailyActivity(server, "4");

/// <summary>Defenders of the land: who hunts monsters.</summary>
public sealed class HuntingDays(GameServer server) : DailyActivity(server, "5");

/// <summary>Out and about: who walks through the streets.</summary>
public sealed class WalkingDays(GameServer server) : DailyActivity(server, "6");

/// <summary>Romantic roses: who plays in the rose garden.</summary>
public sealed class RoseDays(GameServer server) : DailyActivity(server, "7");

/// <summary>Promises of love: who calls on his lovers.</summary>
public sealed class LoverDays(GameServer server) : DailyActivity(server, "8");

/// <summary>Against the clock: who cuts work short.</summary>
public sealed class HasteDays(GameServer server) : DailyActivity(server, "9");

/// <summary>The lucky wheel. It turns a few times a day, first for nothing and then for diamonds.</summary>
public sealed class WheelDays(GameServer server) : DailyActivity(server, "10")
{
    const string Left = "lastNum";

    internal override JsonTree UserOf(Player player)
    {
        var user = base.UserOf(player);
        user[Left] = LeftOf(player);
        return user;
    }

    internal JsonTree Turn(Player player, long times)
    {
        TakeBook(player, isPlay: true);
        var spins = DoneOf(player);
        if (times > LeftOf(player))
            throw new Refusal("time_rest_insuffit");
        var rows = Server.Tables["turntable"];
        var drawn = new JsonTree();
        var reward = new JsonTree();
        player.PayDiamonds(WheelPrices.Of(Server.Tables, spins, times));
        for (var i = 0; i < times; i++)
        {
            var prizes = rows.Values.OfType<JsonTree>().ToList();
            var prize = Lots.Draw(prizes, Server.Chance);
            drawn.AddInt($"{prizes.IndexOf(prize) + 1}", 1);
            reward.AddNumberic(prize.GetSubJsonTree("reward")!);
        }
        Reach(player, spins + times);
        return JsonTree.Create(Left, LeftOf(player), "IDs", drawn, "syncItem", player.Receive(reward));
    }

    long LeftOf(Player player) => Math.Max(0, Rules.GetInt64("turntable_limit") - DoneOf(player));
}

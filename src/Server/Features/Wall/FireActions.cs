namespace Crownmere.Server;

/// <summary>Fire on the city wall. Attackers lay it, it eats the wall for a while, and people flee from a city without one.</summary>
public sealed class FireActions(GameServer server) : ActionGroup(server)
{
    static readonly string[] s_news = ["wall_data.rand_city_tips", "wall_data.fire_tips"];

    /// <summary>What it takes each second. A wall that is raised meanwhile burns faster only from then on.</summary>
    const string Loss = "fire_loss";

    /// <summary>So many cells people run at most.</summary>
    const int Flight = 40;

    [Command(": attackers set everyone's wall on fire")]
    public void burn(string arguments)
    {
        foreach (var player in Server.Players.TakePresent())
            SetOnFire(player);
    }

    /// <summary>Whether a lord's wall burns, also when nobody has looked after him since it ended.</summary>
    internal static bool IsBurning(Player lord, long now) =>
        lord.State.GetInt("wall_data.wall_info.fire_type") == CityNews.OnFire
        && lord.State.GetInt64("wall_data.wall_info.fire_end_time") > now;

    internal void SetOnFire(Player player)
    {
        var data = Group<WallActions>().Data(player);
        var wall = player.State.GetSubJsonTree("wall_data.wall_info")!;
        wall["fire_type"] = CityNews.OnFire;
        wall["fire_time"] = Now;
        wall["fire_end_time"] = Now + Group<WallActions>().Effect(player).GetInt64("burning_time");
        player.Notes[Loss] = LossOf(player);
        // Whoever is away is told when he comes back.
        data["fire_tips"] = player.Gate is null ? 1 : 0;
        Tell(player, CityNews.WallBurns);
        AwaitFall(player);
    }

    /// <summary>Where the wall falls before the fire ends, the city flees in that second. Enemies would find it there for hours.</summary>
    void AwaitFall(Player player)
    {
        var wall = player.State.GetSubJsonTree("wall_data.wall_info")!;
        var loss = Math.Max(1, LossOf(player));
        var fall = wall.GetInt64("fire_time") + (wall.GetInt64("hp") + loss - 1) / loss;
        if (fall <= wall.GetInt64("fire_end_time"))
            Server.Agenda.Add(fall, Fall, JsonTree.Create("uid", player.Id));
    }

    internal void Fall(JsonTree about)
    {
        var player = Server.Players.Take(about.GetString("uid"));
        // Masons may have mended it meanwhile.
        if (IsBurning(player, Now))
            AwaitFall(player);
    }

    internal void PutFireOut(Player player)
    {
        Settle(player);
        EndFire(player);
    }

    public override void Settle(Player player)
    {
        // Whoever is here has read what happened while he was away.
        foreach (var news in s_news)
            if (player.Gate is not null && player.State.GetInt(news) != 0)
                player.State.SetInt(news, 0);
        if (player.State.GetInt("wall_data.wall_info.fire_type") != CityNews.OnFire)
            return;
        var wall = Group<WallActions>().Data(player).GetSubJsonTree("wall_info")!;
        var until = Math.Min(Now, wall.GetInt64("fire_end_time"));
        var loss = player.Notes.GetInt64(Loss, LossOf(player));
        player.Notes[Loss] = LossOf(player);
        wall["hp"] = Math.Max(0, wall.GetInt64("hp") - (until - wall.GetInt64("fire_time")) * loss);
        wall["fire_time"] = until;
        if (wall.GetInt64("hp") == 0)
            Flee(player);
        else if (until < Now)
            EndFire(player);
    }

    long LossOf(Player player) => Group<WallActions>().Effect(player).GetInt64("cut_back");

    /// <summary>The city is built up again somewhere else, with a new wall, and a cart follows with goods for the start.</summary>
    void Flee(Player player)
    {
        var wall = player.State.GetSubJsonTree("wall_data.wall_info")!;
        wall["hp"] = wall["max_hp"];
        Castles.Scatter(player, Flight);
        player.State.SetInt("wall_data.rand_city_tips", player.Gate is null ? 1 : 0);
        EndFire(player);
        Tell(player, CityNews.CityMoved);
        Group<GiftActions>().SendGoods(player);
    }

    static void EndFire(Player player)
    {
        player.State.SetInt("wall_data.wall_info.fire_type", 0);
        player.State.SetInt("wall_data.fire_tips", 0);
    }

    static void Tell(Player player, int news) => player.Push(ZemMsgNo.ACK_SYS_CITY_BROKEN_ID, JsonTree.Create("msg", news));
}

namespace Crownmere;

/// <remarks>The mine war.</remarks>
public sealed partial class ActivityController
{
    /// <summary>Whether the round that the player has joined is still being prepared.</summary>
    public static bool CheckMineWarOnPrepareTime() => Game.Player.GetSubJsonTree("MineWarAction") is { } war
        && war.GetSubJsonTree("times_list." + war.GetString("join_times_no")) is { } round
        && Now >= round.GetInt("prepare_start_time") && Now < round.GetInt("prepare_end_time");
}

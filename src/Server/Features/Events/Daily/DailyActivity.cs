namespace Crownmere.Server;

/// <summary>One of the activities of the days, a row of the table "daily_activity".</summary>
public abstract class DailyActivity(GameServer server, string id) : DeedActivity(server, "daily", id, ZemMsgNo.ACK_DAILY_ACTIVITY_DATA)
{
    internal const string View = "dailyActivity";
}

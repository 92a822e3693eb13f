namespace Crownmere;

/// <remarks>The treasure hunt of autumn.</remarks>
public sealed partial class ActivityController
{
    internal const string Autumn = "autumnView";

    /// <summary>Whether the hunt is on.</summary>
    public static bool CheckAutumnTreasureHuntIsOpen() =>
        Player.GetInt(Autumn + ".fn") == 1 && Now <= Player.GetInt(Autumn + ".e_t");

    public static void AutumnTreasureHuntView(UIEventCallback? cb) => AskFor(Autumn, "TaskAction.getAutumnView", null, cb);

    /// <param name="type">"find" searches a heap, "box" opens the box of the index, "reset" begins anew.</param>
    public static void AutumnTreasureHuntTask(string type, string index, UIEventCallback? cb) =>
        Ask("TaskAction.setAutumnTask", JsonTree.Create("type", type, "index", index), info =>
        {
            Player.UpdatePropertySet(new() { [Autumn] = info["info"] });
            cb?.Invoke(info);
        });

    sealed class AutumnDots : IEventDots
    {
        public IEnumerable<EventDot> Dots => [new(Node + "AUTUMN_TREASURE", "AUTUMN_TREASURE", Autumn, static () =>
            ConfigManager.GetTable("autumn_treasure_reward").Any(static box => box.Value is JsonTree row
                && row.GetInt("score") <= Player.GetInt(Autumn + ".score") && Player.GetInt($"{Autumn}.box.{box.Key}") < 1))];
    }
}

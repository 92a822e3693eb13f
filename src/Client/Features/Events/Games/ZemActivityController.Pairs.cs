namespace Crownmere;

/// <remarks>Pairs: the server deals the cards and turns them, and each of its answers tells the whole game.</remarks>
public sealed partial class ZemActivityController
{
    internal const string Pairs = ThemeParts + "29.view";

    /// <param name="target">A row of the table "pair_rival".</param>
    public void ReqSelectChallenger(string target, UIEventCallback? cb) =>
        Play("selectChallenger", JsonTree.Create("targetObj", target), cb);

    public void ReqPairMatchActionStart(UIEventCallback? cb) => Play("start", null, cb);

    public void ReqPairMatchActionOpenCard(int index, UIEventCallback? cb) => Play("openCard", JsonTree.Create("index", index), cb);

    public void ReqPairMatchActionReset(UIEventCallback? cb) => Play("reset", null, cb);

    public static JsonTree? GetPairMatchData() => Player.GetSubJsonTree(Pairs);

    public static bool HasBeenOpenedByIndex(int index) => GetPairMatchData()?.GetIntList("hasOpenIndex").Contains(index) == true;

    /// <summary>Whether a card with this reward was turned.</summary>
    public static bool HasRewardBeenAwarded(string key)
    {
        if (GetPairMatchData() is not { } game)
            return false;
        var cards = game.GetIntList("show");
        return game.GetIntList("hasOpenIndex").Exists(index => $"{cards[index]}" == key);
    }

    /// <summary>The cards that lie open and have no partner yet.</summary>
    public static List<int> GetLastOpenedIndex()
    {
        var cards = GetPairMatchData()?.GetIntList("show") ?? [];
        return [.. cards.Index().Where(card => card.Item != 0 && cards.Count(other => other == card.Item) == 1)
            .Select(static card => card.Index)];
    }

    static void Play(string what, JsonTree? request, UIEventCallback? cb) => Ask("PairMatchAction." + what, request, info =>
    {
        Player.SetSubJsonTree(Pairs, info, true);
        cb?.Invoke(info);
    });
}

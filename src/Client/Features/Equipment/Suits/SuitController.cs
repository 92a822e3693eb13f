namespace Crownmere;

/// <summary>The lord's suits: their parts are raised star by star, and a suit once all its parts are ahead of it.</summary>
public sealed class SuitController : XActorBehaviour
{
    const string Suits = "pokedex"; // sic

    static readonly string[] s_beyondFive = ["Ⅵ", "Ⅶ", "Ⅷ", "Ⅸ"];

    public override void OnStart()
    {
        foreach (var path in (ReadOnlySpan<string>)[Suits, "bagView.item_list", "lord.atlas"])
            Player.SetPropertyChangeEventListenerNextFrameOnce(path, nameof(CheckSuitRed), this, _ => CheckSuitRed());
        NextFrame(_ => CheckSuitRed());
    }

    /// <summary>What a number of stars is called; empty for none.</summary>
    public static string GetSubName(int star) => star is >= 1 and <= GearRules.MostStars ? Localization.Get($"TroopsUp_num_{star}")
        : s_beyondFive.ElementAtOrDefault(star - GearRules.MostStars - 1) ?? "";

    /// <summary>The parts of a suit, in the order of their table.</summary>
    public static JsonTree GetConfigCurrentSuitPartCfg(string suit_id)
    {
        var parts = new JsonTree();
        foreach (var (id, part) in ConfigManager.GetTable("lord_suit_part").Rows)
            if (part.GetString("suit_id") == suit_id)
                parts[id] = part;
        return parts;
    }

    /// <summary>The keys of a suit's parts, which are their pictures too.</summary>
    public static List<string> PartsOf(string suit) =>
        GetConfigCurrentSuitPartCfg(suit).ValuesList<JsonTree>().ConvertAll(static part => part!.GetString("icon"));

    public static int SuitStar(string suit) => Player.GetInt($"{Suits}.{suit}.star");

    public static int PartStar(string suit, string part) => Player.GetInt($"{Suits}.{suit}.part.{part}");

    /// <summary>Whether a part counts for the next star of its suit, or the suit has them all.</summary>
    public static bool IsAhead(string suit, string part) => SuitStar(suit) >= GearRules.MostStars || PartStar(suit, part) > SuitStar(suit);

    /// <summary>What the next star of a part takes; for the best ones what the last one took.</summary>
    public static JsonTree NeedOf(string suit, string part)
    {
        var levels = ConfigManager.GetRow("lord_suit_part_star", part);
        return levels.GetTree($"{Math.Min(PartStar(suit, part) + 1, levels.Count)}.need_item");
    }

    public static bool CanPay(JsonTree need) => Bag.HasAll(need);

    public void GetSuitActivatyProgress(UIEventCallback? cb) => Send("LordAction.PokedexView", null, cb); // sic

    public void UpgradeSuitPartStar(string part, UIEventCallback? cb) =>
        Send("LordAction.activePokedex", JsonTree.Create("part", part), cb);

    public void UpgradeSuitStar(string suit_id, UIEventCallback? cb) =>
        Send("LordAction.pokedexEnhance", JsonTree.Create("suit", suit_id), cb);

    /// <summary>Red dots for parts that can be raised now and for suits that are ready.</summary>
    public static void CheckSuitRed()
    {
        foreach (var suit in ConfigManager.GetTable("lord_suit").GetKeys())
        {
            var parts = PartsOf(suit);
            var isOpen = UILordSuit.IsOpen(suit);
            foreach (var part in parts)
                Guide.SetHandleState($"lord.suit.{suit}.{part}", isOpen && !IsAhead(suit, part) && CanPay(NeedOf(suit, part)));
            Guide.SetHandleState($"lord.suitUpgrade.{suit}",
                isOpen && SuitStar(suit) < GearRules.MostStars && parts.TrueForAll(part => IsAhead(suit, part)));
        }
    }

    void Send(string action, JsonTree? request, UIEventCallback? cb) => Ask(action, request, info =>
    {
        Player.UpdatePropertySet(new() { [Suits] = info.GetSubJsonTree(Suits) });
        cb?.Invoke(info);
    });
}

public static partial class Game
{
    public static SuitController Suits => GlobalManager.main_actor.GetComponent<SuitController>()!;
}

namespace Crownmere;

/// <summary>What boxes ask of features that are built on top of them.</summary>
public static class BoxLinks
{
    /// <summary>The name of the light round a piece of equipment, by the piece's own id; the equipment sets this when it starts.</summary>
    public static Func<string?, string?> EquipmentLight { get; set; } = static _ => null;

    /// <summary>Opens the store for diamonds, which sets this when it starts.</summary>
    public static Action OpenDiamondStore { get; set; } = static () => UIFunctionButton.OpenWindow("PAYMENT", null);

    /// <summary>Opens a screen by its name; those of features that are still to come say so.</summary>
    public static void Open(string screen, JsonTree ps)
    {
        if (Layouts.Has(screen))
            UIMgr.instance.ShowUI(screen, ps);
        else
            Unbuilt.Say(screen);
    }
}

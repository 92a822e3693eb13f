namespace Crownmere;

/// <summary>Travels with the event "reborn" of a dying unit; an effect that can raise the unit writes so into it.</summary>
public sealed class DeathInfo : IResetable
{
    static readonly SimplePool<DeathInfo> s_pool = new();

    public bool isReborn { get; set; }

    /// <summary>How the unit rises.</summary>
    public JsonTree? ps { get; set; }

    public static DeathInfo Allocate() => s_pool.Allocate();

    public static void Free(DeathInfo info) => s_pool.Free(info);

    public void Reset() => (isReborn, ps) = (false, null);
}

namespace Crownmere.Server;

/// <summary>A feature that sells packs at times of its own. Without one a pack is always on sale, as often as its "limit" allows.</summary>
public interface ISellPacks
{
    /// <summary>Refuses a purchase that isn't due, because the event is over, say. It is asked about every pack; those of others are none of its business.</summary>
    void CheckSale(Player player, string pack, JsonTree row);
}

/*
 * Tells its base class what the laboratory shows, all drawn from the alchemy change that the city
 * holds. While there is one, OwnWork describes it; without one, Wish can offer a tip.
 */
namespace Crownmere;

/// <summary>The alchemist's laboratory. It shows how long he still works, and calls when he has nothing to do.</summary>
public sealed class AlchemyItem : WorkingItem
{
    protected override string Picture => EnumBuildName.TransormLab;

    protected override string Feature => EnumBuildName.TransormLab;

    protected override string[] Watched => ["alchemy_data"];

    protected override string[] RedDots => ["alchemy"];

    protected override Tip? Wish => OwnWork is null && HasRed("alchemy") ? new("btn_lianjin", OnTap) : null;

    protected override Work? OwnWork
    {
        get
        {
            if (City.GetOnChangeAlchemyData() is not { } change)
                return null;
            // The row supplies the whole duration, the change its end. A missing row is logged and
            // counts as no work, so Wish may then appear.
            if (ConfigManager.GetConfig("tolvar_lair_de", change.GetString("id")) is { } row)
                return new(change.GetInt("end_time"), row.GetInt("change_time"), "btn_lianjin", Refresh);
            GlobalManager.LogError("cfg == null, cfg:tolvar_lair_de, id:" + change.GetString("id"));
            return null;
        }
    }

    protected override void Enter() => UIAlchemy.Show();
}

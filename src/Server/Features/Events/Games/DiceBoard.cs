namespace Crownmere.Server;

/// <summary>A round of fields on which dice lead a player. Each field on which he rests brings something.</summary>
public static class DiceBoard
{
    /// <summary>Where the player stands, from 0, and how often he has come round.</summary>
    public const string Place = "pos", Laps = "c";

    const int Sides = 6;

    /// <summary>Throws so many times, and gives what each die has shown.</summary>
    /// <param name="fields">A row for each field.</param>
    /// <param name="found">All that the fields bring is added to it.</param>
    public static List<int> Walk(JsonTree fields, JsonTree book, int throws, Random chance, JsonTree found)
    {
        var (rows, dice) = (fields.Values.OfType<JsonTree>().ToList(), new List<int>());
        for (var i = 0; i < throws; i++)
        {
            dice.Add(chance.Next(Sides) + 1);
            var steps = book.GetInt(Place) + dice[^1];
            book[Place] = steps % rows.Count;
            book.AddInt(Laps, steps / rows.Count);
            found.AddNumberic(rows[steps % rows.Count].GetTree("reward"));
        }
        return dice;
    }

    /// <summary>Takes the dice for so many throws out of the bag, or nothing for the first single throw of a day.</summary>
    /// <returns>The changes for the reply.</returns>
    public static List<JsonTree> Pay(Player player, bool isFree, int throws)
    {
        if (isFree && throws == 1)
            return [];
        return player.Count(ItemIds.Die) >= throws ? [player.Change(ItemIds.Die, -throws)] : throw new Refusal(Refusal.NotEnough);
    }
}

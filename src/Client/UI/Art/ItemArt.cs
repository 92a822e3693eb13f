using System.Globalization;

namespace Crownmere;

/// <summary>
/// The pictures of items by their ids, from the table "item_picture". What an item brings, a time or an amount, is written on its picture.
/// </summary>
sealed class ItemArt : IRecipes
{
    const float Side = 56;

    /// <summary>The effects of items that are seconds.</summary>
    static readonly HashSet<string> s_times =
    [
        "time", "spd_time", "spd_build", "spd_soldier", "spd_research", "spd_treat", "spd_trap", "spd_wall_restore", "forging_time",
    ];

    public void Add(SpriteBook.Writer book)
    {
        var pictures = AliasArt.Read("item_picture");
        book.AddPattern(@"\w+", match => pictures.TryGetValue(match.Value, out var picture) && AliasArt.Find(picture) is { } whole
            ? WithNote(whole, NoteOf(match.Value)) : null);
    }

    /// <summary>Leaves room for the outline, since boxes cut their icons off at the edges.</summary>
    static SpriteRecipe WithNote(SpriteRecipe picture, string note) => new(Side, Side, (canvas, box) =>
    {
        var unit = box.Width / Side;
        picture.Paint(canvas, box.Inset(3 * unit));
        if (note != "")
            canvas.Write(new(note, Voice.Sans, 14 * unit, Palette.Glow) { Outline = 3.5f * unit },
                Brush.Box(box.Left + unit, box.Top, box.Width, 16 * unit), 0);
    });

    /// <summary>What is written on an item's picture.</summary>
    public static string NoteOf(string id)
    {
        foreach (var (key, value) in ConfigManager.GetConfig("item", id)?.GetSubJsonTree("effect") ?? [])
        {
            // Shares such as +20% are below 1 and told by the item's text.
            if (!key.StartsWith("10_", StringComparison.Ordinal) && value is not null
                && Convert.ToDouble(value, CultureInfo.InvariantCulture) is >= 1 and var amount)
                return s_times.Contains(key) ? Duration((int)amount) : Short((int)amount);
        }
        return "";
    }

    static string Duration(int seconds) => seconds switch
    {
        < 60 => $"{seconds}s",
        < Span.Hour => $"{seconds / 60}m",
        _ => $"{seconds / Span.Hour}h",
    };

    static string Short(int amount) => amount switch
    {
        < 1000 => $"{amount}",
        < 1_000_000 => (amount / 1000m).ToString("0.#", CultureInfo.InvariantCulture) + "K",
        _ => (amount / 1_000_000m).ToString("0.#", CultureInfo.InvariantCulture) + "M",
    };
}

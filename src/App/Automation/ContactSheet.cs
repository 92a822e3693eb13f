/*
 * Lays finished screenshots out in a grid and saves the grid as numbered PNG files. Save splits
 * the list into groups of up to 72, Make draws one group, and Shrink supplies its small pictures.
 */
namespace Crownmere.App;

/// <summary>Shows many pictures small, with their names, so that one look finds what is alike, empty or out of place.</summary>
static class ContactSheet
{
    const int Columns = 12, MostRows = 6, Gap = 8, Width = 150, Line = 20;

    /// <summary>Saves "sheet-1.png" and as many more as the pictures need.</summary>
    public static void Save(string folder, IReadOnlyList<string> files)
    {
        // Chunk yields no empty group, so an empty list saves nothing and Max in Make has a
        // picture to measure. 73 files give two sheets, the second with one picture.
        foreach (var (i, some) in files.Chunk(Columns * MostRows).Index())
        {
            using var sheet = Make(some);
            using var stream = File.Create(Path.Combine(folder, $"sheet-{i + 1}.png"));
            sheet.Encode(stream, SKEncodedImageFormat.Png, 100);
        }
    }

    static SKBitmap Make(string[] files)
    {
        var pictures = files.Select(Shrink).ToList();
        var (across, down) = (Width + Gap, pictures.Max(static picture => picture.Height) + Line + Gap);
        // With 14 files the sheet is 12 * 158 + 8 = 1904 pixels wide and (14 + 11) / 12 = 2 rows
        // high.
        var sheet = new SKBitmap(Math.Min(files.Length, Columns) * across + Gap, (files.Length + Columns - 1) / Columns * down + Gap);
        using var canvas = new SKCanvas(sheet);
        canvas.Clear(Palette.Parchment);
        for (var i = 0; i < files.Length; i++)
        {
            canvas.Save();
            canvas.Translate(Gap + i % Columns * across, Gap + i / Columns * down);
            canvas.DrawBitmap(pictures[i], 0, 0);
            canvas.Translate(0, pictures[i].Height + 2);
            TextBlock.Shape(new(Path.GetFileNameWithoutExtension(files[i]), Voice.Sans, 14, Palette.Ink)
            {
                Width = Width, Height = Line, MaxLines = 1, Markup = false,
            }).Paint(canvas);
            canvas.Restore();
            pictures[i].Dispose();
        }
        return sheet;
    }

    static SKBitmap Shrink(string file)
    {
        using var picture = SKBitmap.Decode(file);
        // Keeps the proportions in whole numbers: 1920 by 1080 becomes 150 by 84.
        return picture.Resize(new SKSizeI(Width, picture.Height * Width / picture.Width),
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }
}

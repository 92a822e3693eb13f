/*
 * Paints four scenes and serves them as sprites, whole or in pieces. Add registers name patterns,
 * and a matching name leads to Cut, which draws the scene so large that the wanted piece fills the
 * box. The scenes come from Record, once each on first use, and their pieces share the recording.
 */
using System.Text.RegularExpressions;
using SkiaSharp;
using B = Crownmere.Engine.BuildingKind;

namespace Crownmere;

/// <summary>The pictures of the games: scenes, and the pictures that are cut into pieces.</summary>
sealed class GameArt : IRecipes
{
    const float Width = 400, Height = 480, Piece = 70;
    const int Columns = 5, Rows = 7;

    /// <summary>
    /// The digit in a sprite's name is the place in this list, counted from 1. The patterns accept
    /// 1 to 4, so the number of entries and those patterns must change together.
    /// </summary>
    static readonly (Land Land, SKColor Light, B[] Buildings)[] s_pictures =
    [
        (Land.Grass, Palette.Glow, [B.StarTower, B.Church, B.Windmill, B.House, B.Castle, B.Manor, B.Cottage, B.Tavern, B.RoseGarden]),
        (Land.Snow, Palette.Sky, [B.MageTower, B.Institute, B.StarTower, B.OldHall, B.Castle, B.House, B.Cottage, B.Church, B.Stables]),
        (Land.Desert, Palette.Amber,
            [B.Watchtower, B.DiamondWorks, B.Tent, B.WarCart, B.Embassy, B.Stables, B.Tent, B.Warehouse, B.ArcheryRange]),
        (Land.Forest, Palette.Leaf,
            [B.ElvenTower, B.Altar, B.DragonLair, B.Cottage, B.MagicDoor, B.ElvenTower, B.PortalGate, B.RoseGarden, B.Tent]),
    ];

    /// <summary>
    /// Static fields are set in the order they are written, and the spread reads s_pictures at
    /// once, so this must stay below it.
    /// </summary>
    static readonly Lazy<SKPicture>[] s_painted = [.. s_pictures.Select(static picture =>
        new Lazy<SKPicture>(() => Record(picture.Land, picture.Light, picture.Buildings)))];

    public void Add(SpriteBook.Writer book)
    {
        book.Add("dice_table", new EventPicture("dice_table", Palette.Sky, Palette.Teal, SubjectArt.Oval(Finish.Wood, 32, 47, 52, 15),
            SubjectArt.Oval(Finish.Leaf, 32, 45, 46, 11)).Recipe);
        // The whole picture is the only piece of a cut into one column and one row.
        book.AddPattern("(?:torn|cut)_picture([1-4])", static match => Cut(match, 1, 1, 1));
        // A torn picture has a fixed 5 by 7 = 35 pieces, while a cut one carries its columns and
        // rows in its name before the piece.
        book.AddPattern(@"torn([1-4])_(\d+)", static match => Cut(match, Columns, Rows, Number(match, 2)));
        book.AddPattern(@"cut([1-4])x(\d+)x(\d+)_(\d+)", static match =>
            Cut(match, Number(match, 2), Number(match, 3), Number(match, 4)));
    }

    static int Number(Match match, int group) => int.Parse(match.Groups[group].Value);

    /// <summary>A piece, from 1, of a picture that is cut into so many columns and rows.</summary>
    static SpriteRecipe Cut(Match picture, int columns, int rows, int piece) => new(Piece, Piece, margin: 0, (canvas, box) =>
    {
        // Pieces count along the rows: with 5 columns, piece 8 gives 7 % 5 = 2 and 7 / 5 = 1, the
        // third column of the second row.
        var (column, row) = ((piece - 1) % columns, (piece - 1) / columns);
        canvas.Save();
        canvas.ClipRect(box, antialias: true);
        // The shift is in boxes and must precede the scaling, which would otherwise stretch it
        // too. For piece 8 and a box of 70, the picture moves 140 left and 70 up, and the clip
        // hides its neighbours.
        canvas.Translate(box.Left - column * box.Width, box.Top - row * box.Height);
        canvas.Scale(box.Width * columns / Width, box.Height * rows / Height);
        canvas.DrawPicture(s_painted[Number(picture, 1) - 1].Value);
        canvas.Restore();
    });

    static SKPicture Record(Land land, SKColor light, B[] buildings)
    {
        const int Across = 3;
        using var recorder = new SKPictureRecorder();
        var (area, scene) = (Brush.Box(0, 0, Width, Height), new Landscape());
        var canvas = recorder.BeginRecording(area);
        for (var i = 0; i < buildings.Length; i++)
        {
            var building = buildings[i];
            var column = i % Across;
            var row = i / Across;
            // Three in a row, with odd rows and odd buildings shifted a little. Building 4 is in
            // column 1 of row 1 and stands at 70 + 130 + 8 = 208 and 130 + 150 = 280.
            var (x, y) = (70 + column * 130 + row % 2 * 8, 130 + row * 150 + i % 2 * 14);
            scene.Add(x, y, building == B.Castle ? 0.8f : 1.05f, kit => kit.Build(building));
        }
        // A wood is more than green ground.
        if (land is Land.Forest or Land.Grass)
            for (var i = 0; i < 22; i++)
            {
                // The remainders scatter the trees unevenly but alike in each recording. Tree 5
                // gets 130 + 9 - 8 = 131 and 20 + 105 + 12 = 137, at size 0.7.
                var (x, y, size) = (i % 4 * 130 + i * 7 % 26 - 8, 20 + i * 21 + i * 5 % 13, 0.7f + i * 3 % 5 * 0.09f);
                scene.Add(x, y, size, i % 3 == 0 ? static kit => kit.Tree(0, 0) : static kit => kit.Pine(0, 0));
            }
        // Ground, scene and light are painted in this order, as each covers the one before.
        Terrain.Draw(canvas, area, _ => land);
        scene.Draw(canvas);
        canvas.Glow(Width / 2, 0, Width, light.Fade(0.3f));
        return recorder.EndRecording();
    }
}

using System.Collections;
using SkiaSharp;

namespace Crownmere;

public static partial class XUtil
{
    /// <summary>Where the player's pictures belong.</summary>
    public static string GetDcimDirectory(string subDir) =>
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.MyPictures, Environment.SpecialFolderOption.DoNotVerify), subDir);

    /// <summary>Paints a QR code.</summary>
    /// <param name="data">The rows of the code from the top; set bits are dark.</param>
    /// <param name="drawQuietZones">Not needed here: the rows have the light edge that readers want, or not.</param>
    /// <param name="pixelsPerModule">The width of one point of the code.</param>
    public static Texture CreateQrCodeTexture(List<BitArray> data, bool drawQuietZones, int pixelsPerModule) =>
        new("qr_code", new QrPicture(string.Join('\n', data.Select(Line)), data.Count * pixelsPerModule));

    static string Line(BitArray row) => string.Concat(row.Cast<bool>().Select(static dark => dark ? '#' : ' '));

    /// <summary>The code as text, so that equal codes share one picture.</summary>
    sealed record QrPicture(string Rows, int Side) : Picture
    {
        public override SKSize Size => new(Side, Side);

        public override void Paint(SKCanvas canvas)
        {
            var rows = Rows.Split('\n');
            var point = (float)Side / rows.Length;
            using var light = new SKPaint { Color = SKColors.White };
            using var dark = new SKPaint { Color = SKColors.Black };
            canvas.DrawRect(0, 0, Side, Side, light);
            for (var y = 0; y < rows.Length; y++)
                for (var x = 0; x < rows[y].Length; x++)
                    if (rows[y][x] == '#')
                        canvas.DrawRect(x * point, y * point, point, point, dark);
        }
    }
}

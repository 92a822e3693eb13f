/*
 * Answers sprite lookups as if no sprite existed: whatever the name, Find gives null, Has gives
 * false and Names is empty. A SpritePicture reports its size but paints nothing.
 */
namespace Crownmere.Engine;
public sealed record SpriteRecipe(float Width, float Height, Action<SKCanvas, SKRect> Paint) { public float Margin, StretchLeft, StretchRight; }
public sealed record SpritePicture(string Name, float Width, float Height) : Picture { public override SKSize Size => new(Width, Height); public override void Paint(SKCanvas canvas) { } }
public static class SpriteBook { public static SpriteRecipe? Find(string name) => null; public static bool Has(string name) => false; public static IEnumerable<string> Names(string p) => []; public static SpriteRecipe Placeholder(string n) => null!; }

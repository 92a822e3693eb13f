using SkiaSharp;

namespace Crownmere;

/// <summary>The land of the city in squares: "texture/city/city_0" and on, row by row.</summary>
public sealed class CityTextures : IBuiltIns
{
    const int Columns = XMainCityMap.m_mapWidth / SceneBlock.BLOCK_WIDTH;

    static (int Place, SKPoint At)[]? s_places;

    public void Add() => BuiltIn.AddPattern<Texture>(@"texture/city/city_(\d+)", static match =>
    {
        var number = int.Parse(match.Groups[1].Value);
        return new(match.Value, new CityPiece(number % Columns, number / Columns, s_places ??= Places()));
    });

    /// <summary>Where buildings stand, as points of the map.</summary>
    public static (int Place, SKPoint At)[] Places() =>
        [.. ConfigManager.GetTable("building_pos").Select(static row => (int.Parse(row.Key), Point((JsonTree)row.Value!)))];

    static SKPoint Point(JsonTree row) => new(row.GetInt("pos.x"), row.GetInt("pos.y"));
}

using Crownmere.Engine.Figures;

namespace Crownmere;

/// <summary>
/// The models of battle units, one for each row of the figure table: "captain", "captain_2" for his second skin, and "captain_server"
/// for battles without pictures.
/// </summary>
sealed class UnitModels : IBuiltIns
{
    const string Figureless = "_server";

    /// <summary>Where a rider sits, as a share of the mount's height.</summary>
    const float Saddle = 0.42f;

    static readonly (string Point, float Height)[] s_points =
    [
        (AnimationController.ATTACH_TOP_NAME, 1.05f), (AnimationController.ATTACH_HIT_POINT_NAME, 0.6f),
        (AnimationController.ATTACH_CENTER_NAME, 0.5f),
    ];

    public void Add()
    {
        var names = string.Join('|', FigureTable.Rows.Select(static row => row.Id));
        BuiltIn.AddPattern<Template>($@"(?:{names})(?:_\d+)?({Figureless})?", static match =>
            Template.From(match.Value, 0, 0, match.Groups[1].Success
                ? parent => BuildFigureless(parent, match.Value[..^Figureless.Length])
                : parent => Build(parent, match.Value)));
    }

    static GameObject Build(GameObject? parent, string path)
    {
        var row = ModelLook.Of(path);
        var unit = NewUnit(parent, path, row);
        unit.AddComponent<FigureModel>().Row = row;
        // "Reborn" is made out of "Death".
        unit.AddComponent<AnimationClips>().animationClips =
            [.. ClipTable.Of(row.Id)!.Values.Where(static clip => clip.name != "Reborn")
                .Select(static clip => new AnimationClip(clip.name, clip.clipLength, ClipTable.FrameRate, clip.isLoop))];
        return unit;
    }

    static GameObject BuildFigureless(GameObject? parent, string path)
    {
        var row = ModelLook.Of(path);
        var unit = NewUnit(parent, path, row);
        unit.AddComponent<AnimationClipsInfo>().model = row.Id;
        return unit;
    }

    /// <summary>With the points of its body, which are the same with and without a figure: flights aim at them.</summary>
    static GameObject NewUnit(GameObject? parent, string path, FigureRow row)
    {
        var unit = new GameObject(path, parent);
        foreach (var (point, height) in s_points)
            Add(point, height);
        if (row.Body is Body.Beast or Body.Dragon)
            Add("Ride_On", Saddle);
        return unit;

        void Add(string point, float height) => _ = new GameObject(point, unit) { LocalPosition = new(0, row.Height * height, 0) };
    }
}

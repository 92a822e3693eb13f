using Crownmere.Engine.Figures;

namespace Crownmere;

/// <summary>
/// The models of battle units, one for each row of the figure table: "captain", "captain_2" for his second skin, and "captain_server"
/// for battles without pictures.
/// </summary>
sealed class UnitModels : IBuiltIns
{
    const string Figureless = "_server";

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
        var unit = new GameObject(path, parent);
        var row = ModelLook.Of(path);
        unit.AddComponent<FigureModel>().Row = row;
        // "Reborn" is made out of "Death".
        unit.AddComponent<AnimationClips>().animationClips =
            [.. ClipTable.Of(row.Id)!.Values.Where(static clip => clip.name != "Reborn")
                .Select(static clip => new AnimationClip(clip.name, clip.clipLength, ClipTable.FrameRate, clip.isLoop))];
        return unit;
    }

    static GameObject BuildFigureless(GameObject? parent, string path)
    {
        var unit = new GameObject(path, parent);
        unit.AddComponent<AnimationClipsInfo>().model = ModelLook.Of(path).Id;
        return unit;
    }
}

using Crownmere.Engine.Figures;

namespace Crownmere;

/// <summary>The models of graves, chests and mines.</summary>
sealed class BattleThings : IBuiltIns
{
    static readonly Paint s_paint = new(Palette.Plaster, Palette.Umber, Palette.Wood, Palette.Crimson, Palette.Iron, Palette.Amber);

    public void Add()
    {
        Add("mubei", "mubei_body", Arm.Shield);
        Add("chest", "body", Arm.Tome);
        Add("chest_big", "body", Arm.Tome, 1.4f);
        Add("money/money_box", "body", Arm.Tome, 0.7f);
        Add("landmine/landmine", "body", Arm.Mace);
        BuiltIn.Add("mubei_server", static () => Template.From("mubei_server", 0, 0, static parent => new("mubei", parent)));
    }

    static void Add(string path, string body, Arm kind, float size = 1)
    {
        var row = new FigureRow(path, Body.Object, s_paint, Right: kind);
        BuiltIn.Add(path, () => Template.From(path, 0, 0, parent =>
        {
            var thing = new GameObject(path, parent);
            new GameObject(body, thing) { LocalScale = new(size) }.AddComponent<FigureModel>().Row = row;
            return thing;
        }));
    }
}

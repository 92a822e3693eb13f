/*
 * Composes the map pictures of people in need and of mine patrols from props and small figures,
 * and hands them to the sprite book by name. The figures are described once as static fields, and
 * Draw turns each into a callback that a scene places among its props.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>Whom armies meet on the map besides monsters: people in need, and the patrols of the mine war.</summary>
sealed class EncounterArt : IRecipes
{
    static readonly Person s_girl = new(Palette.Crimson, Headgear.Hair, Tool.None), s_old = new(Palette.Amber, Headgear.Straw, Tool.Staff),
        s_guard = new(Palette.Slate, Headgear.Helmet, Tool.Spear), s_miner = new(Palette.Umber, Headgear.Helmet, Tool.Pick);

    public void Add(SpriteBook.Writer book)
    {
        // Both names get the same scene, so a change here alters both.
        foreach (var name in (ReadOnlySpan<string>)["rescue_1", "rescue_stand_01"])
            book.Add(name, MapThingArt.Standing(190, 150, 2.2f,
                static kit => kit.Smoke(18, -18, 4, .3f).Logs(18, -14, .7f).Cart(-20, -12, Palette.Amber)
                .Barrel(26, 8, .8f).Prop(-4, 12, 0, Draw(s_girl)).Prop(12, 14, 0, Draw(s_old))));
        book.Add("patrol_stand_01", MapThingArt.Standing(190, 150, 2.2f,
            static kit => kit.Rock(-20, -20, 1.4f).Crystal(4, -20, 0, 1.2f, Palette.Water)
            .Prop(-16, 8, 0, Draw(s_guard)).Prop(4, 14, 0, Draw(s_miner)).Prop(22, 4, 0, Draw(s_guard))));
    }

    static Action<SKCanvas> Draw(Person person) => canvas => person.Draw(canvas, new());
}

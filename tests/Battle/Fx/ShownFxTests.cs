/*
 * Checks what battle effects look like, by collecting a unit or the effects' pictures into a fresh
 * SceneView and reading the result. The constructor switches graphics on and gives the wolf a
 * model, whose look is compared before, during and after an effect. Beams are found through the
 * FxPicture components under the world's roots.
 */
using Crownmere.Engine.Figures;

namespace Crownmere.Tests;

public sealed class ShownFxTests : FxTest
{
    readonly GameObject m_wolf;
    readonly FigureModel m_body;

    public ShownFxTests()
    {
        BattleMgr.instance.SetIsNoGraphics(false);
        m_wolf = Unit("wolf", new(0, 0, 5));
        m_body = m_wolf.AddComponent<FigureModel>();
        m_body.Row = FigureTable.Row("wolf");
    }

    [Theory]
    [InlineData("F_poison")]
    [InlineData("F_stone")]
    [InlineData("F_freeze")]
    public void An_effect_colours_its_unit_only_while_it_lasts(string id)
    {
        var before = Look();
        var effect = Start(id, "src_object", m_wolf, "sound", "", "keep_time", 1);
        var coloured = Look();
        Assert.NotEqual(before, coloured);
        RunTicks(0.5f);
        // Starts 0.5 into the first effect. At 1.2 the first is over, but this one has run only
        // 0.7 of its 1, so the colour must stay until it ends as well.
        Start(id, "src_object", m_wolf, "sound", "", "keep_time", 1);
        RunTicks(0.7f);
        Assert.Equal((FxEffect.STATE.DISPOSED, coloured), (effect.State, Look()));
        RunTicks(0.5f);

        Assert.Equal(before, Look());
    }

    [Fact]
    public void A_beam_reaches_from_hand_to_breast_and_is_gone_with_its_effect()
    {
        Start("F_bolt", "src_object", Unit("sage", Vector3.Zero), "target_object", m_wolf);
        Assert.Empty(Shown());
        RunTicks(Tick);
        // The wolf stands at height 0, so a far end at height 1.2 lies on its body and not at its
        // feet.
        Assert.Equal((Recipe.Beam, SceneRenderer.Seen(new(0, 1.2f, 5))), (Shown().Single().Recipe, Shown().Single().To));
        RunTicks(0.5f);

        Assert.Empty(Shown());
    }

    int Look()
    {
        var scene = new SceneView();
        m_body.AddTo(scene);
        return scene.Look;
    }

    static List<SceneEffect> Shown()
    {
        var scene = new SceneView();
        foreach (var picture in World.Roots.SelectMany(root => root.GetComponentsInChildren<FxPicture>()))
            picture.AddTo(scene);
        return scene.Effects;
    }
}

/*
 * Checks how a ModifierController takes a unit's scale towards its newest modifier and back to an
 * earlier one when that ends, with Tick moving the battle clock.
 */
namespace Crownmere.Tests;

public sealed class ScaleTests : ViewTest
{
    [Fact]
    public void A_unit_comes_to_its_newest_size_and_then_to_the_one_before()
    {
        var unit = Put("ogre", typeof(ModifierController));
        var sizes = unit.GetComponent<ModifierController>()!;
        var grown = sizes.AddScaleModifier(2, 5, "");
        Tick(sizes, 10);
        Assert.InRange(unit.LocalScale.X, 1.8f, 1.9f);

        sizes.AddScaleModifier(0.5f, 100, "spell");
        Tick(sizes, 1);
        // One tick is enough here, while the first modifier was still short of 2 after ten.
        Assert.Equal(new(0.5f), unit.LocalScale);
        Tick(sizes, 45);
        Assert.InRange(unit.LocalScale.X, 1.999f, 2);

        // Cancelled, nothing brings it back by itself.
        sizes.CancelScaleModifier(grown);
        Tick(sizes, 5);
        Assert.InRange(unit.LocalScale.X, 1.999f, 2);
        Assert.Null(sizes.current);
    }
}

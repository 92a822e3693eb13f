/*
 * Checks that ModelLook.Of, given a hero path, agrees with Strangers.Of for the bare name.
 */
using Crownmere.Engine.Figures;

namespace Crownmere.Tests;

public sealed class ModelLookTests
{
    [Theory]
    [InlineData("sylwen")]
    [InlineData("somebody")]
    public void Whoever_has_no_row_looks_as_in_his_portrait(string name) => Assert.Equal(Strangers.Of(name), ModelLook.Of("hero/" + name));
}

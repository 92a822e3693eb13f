/*
 * Checks that ordinal comparison of the keys from Letters.PlaceOf sorts names regardless of case
 * and accents, with ß as ss and Ł as L.
 */
namespace Crownmere.Tests.Data;

public sealed class LettersTests
{
    [Fact]
    public void Names_stand_where_people_look_for_them() =>
        Assert.Equal(["anna", "Änne", "A\u0308nni", "Bert", "Łukasz", "Lydia", "olaf", "Öland", "Strauß", "Strauss 2", "Zoe"],
            new[] { "Zoe", "olaf", "Strauss 2", "Öland", "Lydia", "Bert", "A\u0308nni", "Änne", "Strauß", "Łukasz", "anna" }
                .OrderBy(Letters.PlaceOf, StringComparer.Ordinal));
}

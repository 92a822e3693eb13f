namespace Crownmere.Tests.Data;

public sealed class LettersTests
{
    [Fact]
    public void Names_stand_where_people_look_for_them() =>
        Assert.Equal(["anna", "Änne", "Bert", "olaf", "Öland", "Strauß", "Strauss 2", "Zoe"],
            new[] { "Zoe", "olaf", "Strauss 2", "Öland", "Bert", "Änne", "Strauß", "anna" }
                .OrderBy(Letters.PlaceOf, StringComparer.Ordinal));
}

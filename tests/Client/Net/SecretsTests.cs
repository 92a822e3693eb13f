/*
 * Passes Secrets.Mask a JSON text, JSON nested in a string and a query, and expects secret values
 * as *** and the rest unchanged, even around escaped quotes and braces.
 */
namespace Crownmere.Tests;

public sealed class SecretsTests
{
    [Theory]
    [InlineData("""{"userID":"key","name":"Aldric","pw":"a,\"b"}""", """{"userID":***,"name":"Aldric","pw":***}""")]
    [InlineData("""{"data":"{\"password\":\"a}b\",\"lv\":3}"}""", """{"data":"{\"password\":***,\"lv\":3}"}""")]
    [InlineData("proxy.php?method=A.act&userID=key&lv=3&new_password=b", "proxy.php?method=A.act&userID=***&lv=3&new_password=***")]
    public void Whoever_reads_a_log_learns_no_secret(string text, string shown) => Assert.Equal(shown, Secrets.Mask(text));
}

/*
 * Checks that ServerOptions.Parse reads folder and port, and throws a FormatException for a port
 * that is no number or above 65535, a folder that is missing or looks like an option, and an
 * unknown option.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

public sealed class ServerOptionsTests
{
    [Fact]
    public void The_command_line_names_port_and_folder()
    {
        var options = ServerOptions.Parse(["--saves", "friends", "--port", "8080"]);
        Assert.Equal((8080, "friends"), (options.Port, options.SaveFolder));
    }

    /// <remarks>Whoever mistypes a folder's option would else play in his own city.</remarks>
    [Theory]
    [InlineData("--port", "abc")]
    [InlineData("--port", "70000")]
    [InlineData("--saves")]
    [InlineData("--saves", "--port", "8080")]
    [InlineData("--savs", "friends")]
    public void What_can_not_be_understood_is_refused(params string[] words) =>
        Assert.Throws<FormatException>(() => ServerOptions.Parse(words));
}

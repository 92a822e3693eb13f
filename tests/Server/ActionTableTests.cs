/*
 * Builds action tables from small groups declared below and checks that a faulty set throws in the
 * constructor, with a message that tells what is wrong, rather than at the first request.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

public sealed class ActionTableTests
{
    /// <summary>
    /// The two folds clash by name alone, though one takes a player and the other doesn't.
    /// </summary>
    [Theory]
    [InlineData("FoldAction.open", typeof(Fold), typeof(OtherFold))]
    [InlineData("answers nothing", typeof(Wrong))]
    [InlineData("answers nothing", typeof(Nameless))]
    public void A_doubled_name_or_a_wrong_signature_fails_at_the_start(string said, params Type[] groups)
    {
        var server = new GameServer(new());
        // A sound group is accepted, and a slash finds the same action as a dot.
        Assert.NotNull(new ActionTable(server, [typeof(Fold)]).Action("FoldAction/open"));
        Assert.Contains(said, Assert.Throws<InvalidOperationException>(() => new ActionTable(server, groups)).Message);
    }

    [Answers("FoldAction")]
    sealed class Fold(GameServer server) : ActionGroup(server)
    {
        public JsonTree? open(Player player, JsonTree request) => null;
    }

    [Answers("FoldAction")]
    sealed class OtherFold(GameServer server) : ActionGroup(server)
    {
        public JsonTree? open(JsonTree request) => null;
    }

    [Answers("FoldAction")]
    sealed class Wrong(GameServer server) : ActionGroup(server)
    {
        public JsonTree? open(Player player, string request) => null;
    }

    /// <summary>
    /// The signature is right, but the Answers attribute is missing.
    /// </summary>
    sealed class Nameless(GameServer server) : ActionGroup(server)
    {
        public JsonTree? open(Player player, JsonTree request) => null;
    }
}

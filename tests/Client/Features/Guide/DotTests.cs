using System.Runtime.CompilerServices;

namespace Crownmere.Tests;

/// <summary>Red dots call the player when there is something to do, and not only when he comes the next time.</summary>
public sealed class DotTests() : GameTest(asVeteran: true)
{
    static IEnumerable<string> Lit => Nodes(Actor.GetGuideController()).Where(static node => node.Value > 0).Select(static node => node.Key)
        // Which imprint waits is known only when their page was open; until then the first one stands for all.
        .Where(static node => !node.StartsWith("dragonNotice.imprint.")).Order();

    [Fact]
    public void Dots_follow_what_comes_into_the_bag_and_what_leaves_it()
    {
        var items = ConfigManager.GetTable("item").GetKeysArray()
            .Where(static id => ZemItemController.GetItemCfg(id)?.GetInt("type") > 0 && !id.StartsWith("HALLOWS")).ToList();
        Given(static state => state.SetSubJsonTree("bagView.item_list", new()));
        foreach (var count in new[] { 300, -300 })
        {
            Server.InTurn(() =>
            {
                var player = Server.Players.Take(TheLord);
                player.Push(ZemMsgNo.ACK_ITEM_DATA_SYNC, JsonTree.Create("resItem", items.ConvertAll(item => player.Change(item, count))));
            });
            Settle();
            Step(1);
            var dots = Lit.ToList();
            LogIn();
            Step(1);
            Assert.Equal(Lit, dots);
        }
    }

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "m_nodeStates")]
    static extern ref readonly Dictionary<string, int> Nodes(GuideController dots);
}

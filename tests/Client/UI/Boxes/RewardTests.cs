/*
 * Checks a bar with reward boxes and the rows that show costs, stocks and sale prices. The bar
 * gets its boxes first and its progress and claims afterwards. The stock rows read the shared
 * Player tree, so those tests write a stock there, show the row, then write again to see whether
 * the text follows.
 */
namespace Crownmere.Tests;

/// <summary>Reward boxes along a bar, and what items are worth.</summary>
public sealed class RewardTests : BoxTest
{
    [Fact]
    public void A_box_that_was_reached_can_be_claimed_once()
    {
        var (screen, bar) = Show<XBoxProgressBar>("""<box_bar name="it" width="600"/>""");
        var claimed = new List<string>();
        // The boxes are given out of order and come back sorted by score; each limit is the score
        // as a share of the largest, such as 100/300.
        bar.InitBox([new() { id = "c", score = 300 }, new() { id = "a", score = 100 }, new() { id = "b", score = 200 }]);
        Assert.Equal([1 / 3f, 2 / 3f, 1], bar.boxItems.Select(box => box.limit));

        bar.SetProgress(150, JsonTree.Empty, claimed.Add);
        Assert.Equal(0.5f, screen.FindDeep("fore")!.LocalScale.X, 0.001f);
        Tap(screen, "btnReward");
        Assert.Equal(["a"], claimed);
        // A tap only reports the id. The first box stays lit until UpdateProgress brings a tree
        // that names it as claimed.
        Assert.Equal(("shown", ""), (Shown(Box(0), "light"), Shown(Box(1), "light")));

        // 300 is exactly the score of the last box, which counts as reached.
        bar.UpdateProgress(300, JsonTree.Create("a", 1));
        Assert.Equal(("", "shown", "renwubaoxiang_2"), (Shown(Box(0), "light"), Shown(Box(2), "light"), SpriteOf(Box(0), "btnReward")));
        Assert.Equal(1, screen.FindDeep("fore")!.LocalScale.X, 0.001f);

        GameObject Box(int index) => screen.GetWidget<XList>("BoxList")[index].gameObject;
    }

    [Theory]
    [InlineData(XResNeed.ResDisplayFormat.NEED, 2000, Tints.Worse + "2,000[-]")]
    [InlineData(XResNeed.ResDisplayFormat.NEED, 1500, Tints.Better + "1,500[-]")]
    [InlineData(XResNeed.ResDisplayFormat.OWNER_NEED, 2000, $"{Tints.Plain}{Tints.Worse}1,500[-]/2,000")]
    [InlineData(XResNeed.ResDisplayFormat.OWNER_NEED, int.MaxValue, Tints.Plain + "1,500[-]")]
    public void Needed_resources_follow_the_stock(XResNeed.ResDisplayFormat format, int need, string text)
    {
        Player.SetInt("user_info.score.W", 1500, true);
        Player.SetInt("user_info.score.S", 0, true);
        var (screen, row) = Show<XResNeed>("""<res_need name="it"/>""");
        // The row is first bound to another resource, so the later checks also show that it
        // changes over to the new one.
        row.SetNeedRes("S", 1, format, "");

        // A stock equal to the need is enough: 1,500 is green and 2,000 is red. With int.MaxValue
        // as the need, the stock stands alone.
        row.SetNeedRes("W", need, format, "");
        Assert.Equal(text, Text(screen, "value"));

        Player.SetInt("user_info.score.W", 1, true);
        Step();
        Assert.Contains(need == int.MaxValue ? "1[-]" : Tints.Worse, Text(screen, "value"));
    }

    [Fact]
    public void A_live_amount_forgets_the_item_before()
    {
        Player.SetInt("bagView.item_list.RW1", 5, true);
        var (screen, amount) = Show<XItemValueAdd>("""<item_value name="it"/>""");
        amount.setItemId("RS1");
        amount.setItemId("RW1");
        // The row has moved on from RS1, so its new stock of 99 must not replace the 5.
        Player.SetInt("bagView.item_list.RS1", 99, true);
        Assert.Equal("5", Text(screen, "value"));
        Player.SetInt("bagView.item_list.RW1", 1200, true);
        Assert.Equal("1,200", Text(screen, "value"));
    }

    [Fact]
    public void A_price_lists_all_that_a_sale_brings()
    {
        GlobalManager.root.AddComponent<UIObjectPool>();
        var (screen, panel) =
            Show<XItemPricePanel>("""<box name="it" add="XItemPricePanel"><XLayout name="CanGetPanel" size="500 60"/></box>""");
        // Amounts are for one piece and are multiplied by the 3 sold: 5 becomes 15 and 2 becomes
        // 6. Both are listed, but price holds just the diamonds.
        panel.SetPrice(JsonTree.Create("sale_get_money", 5, "sale_get_diamond", 2), 3);
        Assert.Equal([" X 15", " X 6"], screen.GetComponentsInChildren<Label>().Select(label => label.Text));
        Assert.Equal("""{"diamond":6}""", panel.price.ToString());
    }
}

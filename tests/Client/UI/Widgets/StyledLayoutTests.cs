/*
 * Puts texts, sprites, items and inner layouts into one XLayout and checks the sizes, styles and
 * children that result. The constructor adds the object pool before it makes m_layout, the outer
 * layout that the tests fill. Most of the calls that add something put it at the end of the
 * layout, and sizes are read only after Layout has run. The tests of prices also change the
 * player's values, against which a need is measured.
 */
namespace Crownmere.Tests;

/// <summary>Blocks of text and pictures that code puts together.</summary>
public sealed class StyledLayoutTests : ScreenTest
{
    readonly XLayout m_layout;

    public StyledLayoutTests()
    {
        GlobalManager.root.AddComponent<UIObjectPool>();
        m_layout = new GameObject("layout", GlobalManager.uiRoot).AddComponent<XLayout>();
    }

    [Fact]
    public void A_layout_takes_the_size_of_its_parts()
    {
        var row = m_layout.AddHorizontal();
        row.AddSprite("line").AddSprite("line");
        m_layout.AddEmptyRow(20);
        m_layout.Layout();

        // Two equal sprites and a gap make 560, and a sprite and the gap make the distance of 300
        // checked below, so a sprite is 260 wide and the gap 40.
        Assert.Equal((560, 2), (row.Width, row.Height));
        // The empty row adds its 20 to the 2 of the sprites, with no padding between them.
        Assert.Equal((560, 22), (m_layout.Width, m_layout.Height));
        Assert.Equal(300, row.children[1].gameObject.LocalPosition.X - row.children[0].gameObject.LocalPosition.X);
    }

    [Fact]
    public void Styles_reach_into_inner_layouts_and_never_into_each_other()
    {
        m_layout.SetCSSTag("tip_desc");
        var inner = m_layout.AddVertical().SetCSSTag("item_price");
        // The inner layout combines its own style with that of the outer one. Its values are the
        // same whichever of the two styles is inherited, and the outer width of 560 shows that the
        // inner 360 doesn't climb up.
        Assert.Equal((360, 6, Pivot.Center), (inner.max_size.X, inner.padding, inner.align));

        // The same two styles the other way round.
        m_layout.SetCSSTag("item_price");
        inner.SetCSSTag("tip_desc");
        Assert.Equal((360, 6, Pivot.Center), (inner.max_size.X, inner.padding, inner.align));
        Assert.Equal(560, m_layout.max_size.X);
    }

    [Fact]
    public void Coloured_texts_end_with_their_colour()
    {
        // Each text carries its own colour code and closing mark, so no colour can run on into the
        // next label.
        m_layout.BeginColor("red").AddText("a", out var first).AddText("b").EndColor();
        m_layout.AddText("c", out var last);

        Assert.Equal("[BB0303]a[-]", first!.Text);
        Assert.Equal("c", last!.Text);
    }

    [Fact]
    public void Inner_layouts_are_used_again()
    {
        var inner = m_layout.AddHorizontal();
        inner.AddText("old").SetCSSTag("tip_desc");

        m_layout.Clear();

        Assert.Empty(m_layout.children);
        // Clear keeps the inner layout for later, and even a request for the other direction gets
        // the same object. A reference held across Clear may therefore point to a layout in new
        // use, and children and style have to be reset.
        Assert.Same(inner, m_layout.AddVertical());
        Assert.Equal((0, ""), (inner.children.Count, inner.m_cssTag));
    }

    [Fact]
    public void Rewards_and_prices_show_what_there_is()
    {
        m_layout.AddRewards(JsonTree.Create("crystal", 3, "money", 500, "exp", 0));
        // Money comes first though crystal was given first, and an amount of 0 is left out.
        Assert.Equal([" X 500", " X 3"], m_layout.gameObject.GetComponentsInChildren<Label>().Select(label => label.Text));

        Player.SetInt("diamond", 99, false);
        // The result tells whether the player can pay; having exactly the price is enough.
        Assert.False(m_layout.AddDiamondNeed(100, "money_count"));
        Assert.True(m_layout.AddDiamondNeed(99, "money_count"));
    }

    [Fact]
    public void A_price_is_red_until_the_player_has_enough()
    {
        Assert.False(m_layout.AddMoneyNeed(10, "money_count"));
        var price = m_layout.gameObject.GetComponentInChildren<Label>()!;
        // The colour is brought up to date as frames pass, so the label follows the player's money
        // without being added again.
        Step();
        Assert.NotEqual(Color.White, price.Color);
        Player.SetInt("money", 10, false);
        Step();
        Assert.Equal(Color.White, price.Color);
    }

    [Fact]
    public void Every_amount_has_an_icon()
    {
        Action<int>[] amounts =
        [
            m_layout.AddMoney, m_layout.AddStamina, m_layout.AddTW, m_layout.AddHonor, m_layout.AddWorldBossScore,
            m_layout.AddUnionBossScore,
            m_layout.AddKingScore, m_layout.AddEMedal, m_layout.AddEnergy, m_layout.AddExp, m_layout.AddEndlessScore,
            m_layout.AddUnionScore,
            m_layout.AddWood, m_layout.AddWater, m_layout.AddCrystal, m_layout.AddTi, m_layout.AddAlu, m_layout.AddOil, m_layout.AddSteel,
        ];
        foreach (var add in amounts)
            add(1200);
        // Each call has to add exactly one direct child, or the counts differ.
        Assert.Equal(amounts.Length, m_layout.children.Count);
    }

    [Fact]
    public void Items_stand_in_boxes_and_say_what_is_missing()
    {
        GlobalManager.main_actor.AddComponent<ZemItemController>();
        GlobalManager.main_actor.AddComponent<ItemController>();
        // The list alternates ids and counts, so these four strings are two items.
        m_layout.AddItemList(["SPDA1", "3", "SPDA1", "2"], 1);
        m_layout.AddGetItemList(["SPDA1", "3"]);
        m_layout.AddResourceRewards(JsonTree.Create("money", 1200, "diamond", 5, "ti", 0), 0);
        m_layout.AddItem("SPDA1");
        Assert.Empty(Errors);

        // Only children with an XList are counted, as OfType drops the nulls: the single item has
        // none. The third list has two entries because ti is 0.
        Assert.Equal([2, 1, 2], m_layout.children.OfType<Widget>().Select(child => child.GetComponent<XList>()?.count).OfType<int>());
        Assert.True(m_layout.Height > 200);
        // The player owns none of this item, so a need of 1 fails and a need of 0 is met.
        Assert.False(m_layout.AddItemNeedList(["SPDA1", "1"]));
        Assert.True(m_layout.AddItemNeedList(["SPDA1", "0"]));
    }
}

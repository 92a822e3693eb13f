/*
 * Feeds server replies to ZemPropController and checks what becomes of the player's data in
 * PropController. The constructor builds the player with the controllers involved, gives him a
 * small tree to start from and adds the item, head and skin tables by which a reply's items find
 * their place. Each test then sends one reply with the name of its command, or writes with a
 * sequence number, and reads the tree, the level or the events.
 */
namespace Crownmere.Tests;

public sealed class ReplyTests : ResourceTest
{
    readonly PropController m_props;
    readonly ZemPropController m_player;

    public ReplyTests()
    {
        var player = GlobalManager.main_actor = new GameObject("player");
        player.AddComponent<EventController>();
        m_props = player.AddComponent<PropController>();
        player.AddComponent<GuideController>();
        player.AddComponent<TaskController>();
        m_player = player.AddComponent<ZemPropController>();
        m_props.SetJson(JsonTree.Parse("""
            {"k":1,"lord":{"k":1,"lv":4,"sword":10},"bagView":{"item_list":{"item_a":2,"item_b":5},"hero_equip_new":{"u1":{"id":"e"},"u2":{"id":"e"}}},
             "user_info":{"score":{"D":50}},"time_buff":{"x":1},"heroView":{"had":{"h1":{"id":"h1","skin_list":{"c0":1}}}}}
            """)!);
        // The type decides where an item goes: "frame" and "skin" are not kept by their own names
        // but looked up in the two tables below, as head "12" and as skin "c1" of hero h1.
        AddText("item", """
            { "item_a": { "type": 7 }, "item_b": { "type": 8 }, "frame": { "pack": 99, "type": 210 }, "skin": { "type": 700 }, "egg": { "type": 63 } }
            """);
        AddText("lord_head", """{ "12": { "item": "frame" } }""");
        AddText("hero_skin", """{ "h1": { "skin": { "cate_id": "c1" } } }""");
        Run(1);
    }

    /// <summary>
    /// A top-level lord_lv wins over the lv inside lord, and the nested "2" does not get in. A
    /// time_buff replaces the old one whole, unless not_change_buff is set. An item with num 0 is
    /// removed, and of two entries for the same item the later one stands. Hero equipment is kept
    /// by its unid, so u1 goes while u2, of the same item "e", stays. The growth count takes the
    /// diff of 70, not the new total of 120.
    /// </summary>
    [Theory]
    [InlineData("""{"money":{"D":7}}""", "user_info.score", """{"D":7}""")]
    [InlineData("""{"lord":{"lv":5,"2":{"lv":60}},"lord_lv":6}""", "lord", """{"k":1,"lv":6,"sword":10}""")]
    [InlineData("""{"not_change_buff":1,"time_buff":{"y":1}}""", "time_buff", """{"x":1}""")]
    [InlineData("""{"time_buff":{"y":1}}""", "time_buff", """{"y":1}""")]
    [InlineData("""{"syncItem":[{"itemId":"item_a","num":0},{"itemId":"item_b","num":6},{"itemId":"item_b","num":7}]}""",
        "bagView.item_list", """{"item_b":7}""")]
    [InlineData("""{"resItem":[{"itemId":"D","num":120,"diff":70,"tp":1}]}""", "growth_stat", """{"39":{"D":70}}""")]
    [InlineData("""{"syncItem":[{"itemId":"e","num":0,"heroEq":{"unid":"u1"}}]}""", "bagView.hero_equip_new", """{"u2":{"id":"e"}}""")]
    [InlineData("""{"syncItem":[{"itemId":"e","num":1,"heroEq":{"unid":"u1"}},{"itemId":"e","num":2,"heroEq":{"unid":"u1"}}]}""",
        "bagView.hero_equip_new.u1.num", "2")]
    [InlineData("""{"syncItem":[{"itemId":"frame","num":1}]}""", "avatarView.avatar_box_list", """{"12":4}""")]
    [InlineData("""{"syncItem":[{"itemId":"skin","num":1,"useTime":9}]}""", "heroView.had.h1.skin_list", """{"c0":1,"c1":1}""")]
    [InlineData("""{"syncItem":[{"itemId":"egg","num":2,"diff":2},{"itemId":"egg","num":5,"diff":3}]}""",
        "themeActivity.theme_item_num", "5")]
    public void A_reply_changes_the_players_data(string info, string path, string expected)
    {
        m_player.UpdatePropertySet(JsonTree.Parse(info)!, "ItemAction.use");
        Assert.Equal(expected, m_props.GetString(path));
    }

    [Fact]
    public void Changes_are_announced_once_and_with_the_types_of_the_items()
    {
        var heard = new List<string>();
        m_props.SetPropertyChangeEventListener("bagView", m_props, _ => heard.Add("bag"));
        m_player.gameObject.GetEventController().SetEventListener("item_list_type", m_props, e => heard.Add(e.ps.GetString("type_list")));
        m_player.UpdatePropertySet(JsonTree.Parse("""{"syncItem":[{"itemId":"item_a","num":1},{"itemId":"item_b","num":5}]}""")!,
            "ItemAction.use");
        // Two items make one "bag" event. Only type 7 is listed, because item_a went from 2 to 1
        // while item_b already stood at 5.
        Assert.Equal(["bag", "[7]"], heard);
    }

    [Fact]
    public void The_level_in_an_old_mail_is_no_news()
    {
        // The command matters: under "ItemAction.use" a lord_lv is taken over, but a mail may be
        // older than the player's present level 4.
        m_player.UpdatePropertySet(JsonTree.Parse("""{"lord_lv":2}""")!, "MailAction.readMail");
        Assert.Equal(4, m_player.level);
    }

    [Fact]
    public void A_late_word_changes_nothing_that_a_newer_one_has_told_and_adds_what_it_alone_knows()
    {
        PropController.TakeIn(9, () => m_props.SetSubJsonTree("heroView.had", JsonTree.Parse("""{"h1":{"id":"h1","lv":2}}"""), false));
        // Number 8 arrives after 9. Its lv 1 must not replace the newer 2, but star and h2, of
        // which 9 said nothing, are added. The old skin_list is gone because the first write
        // replaced the whole "had" tree.
        PropController.TakeIn(8, () => m_props.UpdatePropertySet(new()
        {
            ["heroView.had.h1"] = JsonTree.Parse("""{"id":"h1","lv":1,"star":3}"""), ["heroView.had.h2"] = JsonTree.Parse("""{"id":"h2"}"""),
        }));
        Assert.Equal("""{"h1":{"id":"h1","lv":2,"star":3},"h2":{"id":"h2"}}""", m_props.GetString("heroView.had"));
    }
}

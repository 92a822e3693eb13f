/*
 * Blocks and frees other lords and checks the list on the client and on the server. Each lord has
 * a plain key and an encrypted one that is shown, and the list must know him by both. Changes made
 * with a true last argument of AddBlackMem wait for the player's OK.
 */
namespace Crownmere.Tests;

public sealed class BlackListTests : GameTest
{
    static BlackListMgr Blocked => BlackListMgr.Instance;

    [Fact]
    public void A_blocked_lord_is_known_by_both_forms_of_his_key_and_is_no_friend_any_more()
    {
        var keys = new[] { "device-2", "device-3" }.Select(device => Join(device).Do("IndexAction.run").GetString("uidk")).ToList();
        var shown = MainActorController.UidkEncryption(keys[0]);
        string[] books = ["friendList.friendList", "friendList.applyList"];
        // The lord is put into both books under his shown key, so that blocking him has something
        // to remove.
        Given(state => Array.ForEach(books, book => state.SetSubJsonTree(book, JsonTree.Create(shown, JsonTree.Create("uidk", shown)))));

        Blocked.AddBlackMem(shown, null, true);
        Settle();
        Assert.False(Blocked.IsUidInBlackList(shown));
        Tap("OK");
        Assert.True(Blocked.IsUidInBlackList(shown) && Blocked.IsUidInBlackList(keys[0]));
        Assert.All(books, static book => Assert.Empty(Player.GetSubJsonTree(book)!));

        Assert.Equal(1, Page(0)!.GetInt("total"));
        Do(_ => Blocked.AddBlackMem(keys[1], null, false));
        // The lord who was blocked last stands first.
        Assert.Equal(keys[1], Page(0)!.GetSubJsonTreeList("black_list")[0].GetString("uid"));
        // An offset beyond the end gives an empty page, yet still the full total.
        Assert.Equal((2, 0), (Page(50)!.GetInt("total"), Page(50)!.GetSubJsonTreeList("black_list").Count));

        LogIn();
        Assert.True(Blocked.IsUidInBlackList(shown));
        Do(_ => Blocked.DelBlackList(shown, null, true));
        Assert.False(Blocked.IsUidInBlackList(keys[0]));
        Assert.Equal([keys[1]], Truth.GetStringList("BlackListNew"));
    }

    JsonTree? Page(int offset) => Do(cb => Blocked.ReqBlackList(offset, 50, cb));
}

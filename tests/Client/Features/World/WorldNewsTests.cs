/*
 * Hands messages straight to the client's dispatcher, without the server, and checks what they
 * change in the player's data and in the world controller's battles. The steps share one player,
 * and each reads its result right after Tell, without settling.
 */
namespace Crownmere.Tests;

/// <summary>Small news of the world, and what they change in the player's data.</summary>
public sealed class WorldNewsTests : GameTest
{
    [Fact]
    public void News_change_just_what_they_name()
    {
        // The server knows nothing of these values, so the comparison at the end of the test would
        // report them.
        SetsByHand("mainCityBuff", "monster_lock_lv", "info.firstKillNpc");
        Player.UpdatePropertySet(new()
        {
            ["view.d"] = 3, ["word"] = "old", ["mainCityBuff.buff_info.SHIELD_1"] = 1, ["mainCityBuff.buff_info.OTHER"] = 1,
        });
        // JSON text is merged below its key, so view.d stays 3 beside the new a.b and c; plain
        // text replaces the old word.
        Tell(ZemMsgNo.ACK_NOTICE_KV, "kv", new List<JsonTree>
        {
            JsonTree.Create("k", "view", "v", """{"a":{"b":1},"c":2}"""), JsonTree.Create("k", "nobody's", "v", "?"),
            JsonTree.Create("k", "word", "v", "new"),
        });
        Expect("OnAckNoticeKV2");
        Assert.Equal((1, 2, 3, "new"),
            (Player.GetInt("view.a.b"), Player.GetInt("view.c"), Player.GetInt("view.d"), Player.GetString("word")));

        Tell(ZemMsgNo.ACK_BUFF, "endTime", 50);
        Assert.Equal((50, 50, 1), (Player.GetInt("time_buff.10_shield.endTime"), Player.GetInt("mainCityBuff.buff_info.SHIELD_1.endTime"),
            Player.GetInt("mainCityBuff.buff_info.OTHER")));

        // The highest monster that may be searched for never falls.
        foreach (var next in (int[])[4, 2])
            Tell(ZemMsgNo.ACK_NPC_DATA_SYNC, "nextNpcLevel", next);
        Assert.Equal(4, Player.GetInt("monster_lock_lv"));

        Tell(ZemMsgNo.ACK_MAP_BATTLE, "k", 2, "x", 4, "y", 6, "et", 10, "tp", 1);
        Tell(ZemMsgNo.ACK_MAP_BATTLE, "k", 2, "x", 4, "y", 6, "et", 20);
        // Both reports name one cell and so share a key: the later one moves et from 10 to 20, and
        // without a tp of its own it reads 2.
        var battle = Assert.Single(Actor.GetWorldController().battleInfo);
        Assert.Equal((MapCells.Key(2, 4, 6), 20, 2), (battle.Key, battle.Value.GetInt("et"), battle.Value.GetInt("tp")));
    }

    static void Tell(short number, params object[] news) => Actor.GetComponent<ZemMsgDispatch>()!.Dispatch(number, JsonTree.Create(news));
}

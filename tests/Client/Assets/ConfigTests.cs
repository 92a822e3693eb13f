/*
 * Checks how ConfigManager picks, loads, shares and overlays its tables. The name of a table is
 * first turned into that of a variant by static settings of GlobalManager, which the constructor
 * and Dispose put back to the same values. Tests add their own tables with AddText, and the
 * publisher set in the constructor decides which entries of script_fix apply.
 */
namespace Crownmere.Tests;

public sealed class ConfigTests : ResourceTest
{
    public ConfigTests()
    {
        ResourceManager.serverConfig = JsonTree.Create("publisher_name", "us");
        (GlobalManager.IS_NEW_MAP, GlobalManager.MAP_ID, GlobalManager.PLATFORM_NAME) = (false, 1, "FB");
    }

    public override void Dispose()
    {
        (GlobalManager.IS_NEW_MAP, GlobalManager.MAP_ID, GlobalManager.PLATFORM_NAME) = (false, 1, "FB");
        // The list of names is static too and would otherwise reach the next test.
        ConfigManager.AddPreloadScriptNames([]);
        base.Dispose();
    }

    /// <summary>
    /// The suffix depends on the table as well as on the settings: off the new map, task_daily
    /// takes 1 and tolvar_buff_type takes _old. Map 2 adds _58, which comes after _new where both
    /// apply.
    /// </summary>
    [Theory]
    [InlineData("task_daily", false, 1, "FB", "task_daily1")]
    [InlineData("task_daily", true, 1, "FB", "task_daily")]
    [InlineData("festival_draw", false, 1, "VK", "festival_draw_VK")]
    [InlineData("festival_draw", false, 1, "FB", "festival_draw")]
    [InlineData("tolvar_buff_type", false, 1, "FB", "tolvar_buff_type_old")]
    [InlineData("tolvar_wonder_coordinate", true, 2, "FB", "tolvar_wonder_coordinate_new_58")]
    [InlineData("map_coordinate", false, 2, "FB", "map_coordinate_58")]
    public void A_table_has_variants(string name, bool isNewMap, int map, string platform, string table)
    {
        (GlobalManager.IS_NEW_MAP, GlobalManager.MAP_ID, GlobalManager.PLATFORM_NAME) = (isNewMap, map, platform);
        Assert.Equal(table, ConfigManager.GetScriptName(name));
    }

    [Fact]
    public void Tables_are_shared_and_refuse_changes()
    {
        var castle = ConfigManager.GetConfig("building", "B1")!;
        Assert.Same(castle, ConfigManager.GetConfig("building")!.GetSubJsonTree("B1"));
        Assert.Throws<InvalidOperationException>(() => castle.SetInt("x", 1));
        Assert.Null(ConfigManager.GetConfig("building", ""));
        Assert.True(ConfigManager.misc.GetInt("relogin_threshold") > 0);

        // The calls above have loaded the table, so the loop measures lookups alone. The counter
        // belongs to this thread, which keeps work on other threads out of it.
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            ConfigManager.GetConfig("building", "B1");
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void A_missing_or_damaged_table_is_reported_and_the_game_goes_on()
    {
        // The text breaks off inside an object, so it can't be parsed.
        AddText("broken", """{ "1": { "a": """);
        Assert.Null(ConfigManager.GetConfig("broken"));
        Assert.Contains("broken", Assert.Single(Errors));
        Assert.Null(ConfigManager.GetConfig("no_such_table", "1"));
        Assert.Contains(Misses.All.Keys, miss => miss is { Kind: "table", Name: "no_such_table" });
    }

    [Fact]
    public void A_publisher_can_replace_tables_or_lay_others_on_top()
    {
        // Mode 1 puts the publisher's table in place of the old one, mode 2 merges it in. Table c
        // names only another publisher and so stays as it is.
        AddText("script_fix",
            """{ "a": { "ex_mode": 1, "us": "a2" }, "b": { "ex_mode": 2, "us": "b2" }, "c": { "ex_mode": 1, "them": "a" } }""");
        AddText("a", """{ "1": { "x": 1 } }""");
        AddText("a2", """{ "2": { "x": 2 } }""");
        AddText("b", """{ "1": { "x": 1, "y": 1 } }""");
        AddText("b2", """{ "1": { "y": 2, "z": 2 } }""");
        AddText("c", """{ "1": { "x": 3 } }""");
        ConfigManager.AddPreloadScriptNames(["script_fix"]);
        ConfigManager.Preload();

        Assert.Equal("""{"2":{"x":2}}""", ConfigManager.GetConfig("a")!.ToString());
        // Row 1 keeps x from b, takes y = 2 from b2 over the old 1, and gains z.
        Assert.Equal("""{"1":{"x":1,"y":2,"z":2}}""", ConfigManager.GetConfig("b")!.ToString());
        Assert.Equal(3, ConfigManager.GetConfig("c", 1)!.GetInt("x"));

        AddText("script_fix", "{}");
        ConfigManager.Preload();
    }
}

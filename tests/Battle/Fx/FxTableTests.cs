/*
 * Checks the effect table against what its rows refer to, so that a wrong name shows up here and
 * not in a battle.
 */
namespace Crownmere.Tests;

public sealed class FxTableTests : CoreTest
{
    [Fact]
    public void Every_effect_of_the_table_can_be_made_shown_and_heard()
    {
        Root.AddComponent<FxBuilder>();
        var table = ConfigManager.GetConfig("fx")!;
        // Goes through the whole table, so new rows are covered without a change here. Empty
        // fields are skipped; the messages name the row and the missing thing.
        foreach (var id in table.GetKeysArray())
        {
            var row = ConfigManager.GetConfig("fx", id)!;
            Assert.NotNull(FxBuilder.instance.CreateFxObject(new(), id, ""));
            foreach (var other in (string[])["hit_fx", "unit_fx_id"])
                if (row.GetString(other) is { Length: > 0 } next)
                    Assert.True(table.ContainsKey(next), $"{id} goes on with {next}");
            if (row.GetString("sound") is { Length: > 0 } sound)
                Assert.True(Synth.Knows("sound/" + sound), $"{id} sounds like {sound}");
            if (row.GetString("res_path") is { Length: > 0 } path)
                Assert.True(ResourceManager.Load<Template>(path) is not null, $"{id} looks like {path}");
            if (row.GetString("material") is { Length: > 0 } material)
                Assert.True(ResourceManager.LoadMaterial(material) is not null, $"{id} is made of {material}");
        }
        // Catches what was merely logged as an error while loading.
        Assert.Empty(Errors);
    }

    [Fact]
    public void An_effect_is_loaded_with_those_of_its_hits()
    {
        var list = new Dictionary<string, WaitForLoadLevel.enProloadTypes>();

        FxEffect.GetPreLoadResource("F_meteor", list);

        Assert.Equal(WaitForLoadLevel.enProloadTypes.Sound, list["fight_quake"]);
        // The list is filled in place, with the follow-up effects included. The count depends on
        // the rows in the table and changes with them.
        Assert.Equal(4, list.Count);
    }
}

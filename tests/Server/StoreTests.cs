/*
 * Damages, removes, replaces or locks the files of the save folder and checks what the server
 * makes of them at its next start. A typical test logs in, stops the server, spoils world.db or
 * world.copy.db and starts again. Then Enter reads the code that a first request gets, and LogIn
 * shows whether the player is still there. The server must be stopped before a file is replaced,
 * except where the loss during play is itself the test. Other tests check that a failed turn,
 * upgrade or write leaves nothing half done.
 */
using System.Text;
using Crownmere.Server;
using Microsoft.Data.Sqlite;

namespace Crownmere.Tests.Server;

/// <summary>What players did is kept, whatever happens to the server or its files.</summary>
public sealed class StoreTests : ServerTest
{
    string Saves => Path.Combine(SaveFolder, "world.db");

    [Fact]
    public async Task What_one_lord_gives_another_is_there_for_both_after_a_restart()
    {
        // Ids follow the order of the first logins, so device-2 becomes 1001, who gives, and the
        // usual device 1002, who takes.
        await LogIn("device-2");
        await LogIn();
        var before = Diamonds();
        Server.InTurn(Give);
        Assert.Equal((before.Giver - 10, before.Taker + 10), Diamonds());
        await Restart();
        Assert.Equal((before.Giver - 10, before.Taker + 10), Diamonds());

        // What fails leaves no trace, and nobody changes a lord in passing.
        Assert.Throws<Refusal>(() => Server.InTurn(() =>
        {
            // Both lords are changed by the time the refusal is thrown, so the two balances show
            // that the whole turn is undone and not only its last step.
            Give();
            throw new Refusal(Refusal.BadRequest);
        }));
        // Find hands out a lord for reading only. Whoever wants to change him has to call Take
        // within a turn.
        Assert.Throws<InvalidOperationException>(() => Server.Players.Find("1001")!.State.SetInt("lord.lv", 9));
        Assert.Equal((before.Giver - 10, before.Taker + 10), Diamonds());

        void Give()
        {
            Server.Players.Take("1001").PayDiamonds(10);
            Server.Players.Take("1002").Change("D", 10);
        }

        (long Giver, long Taker) Diamonds() => (Server.Players.Find("1001")!.Count("D"), Server.Players.Find("1002")!.Count("D"));
    }

    [Fact]
    public async Task A_turn_that_fails_puts_back_what_it_has_replaced()
    {
        await LogIn();
        Entry? last = null;
        Assert.Throws<Refusal>(() => Server.InTurn(() =>
        {
            // Puts a new entry under the id of the old one, so that looking up the id alone
            // wouldn't show whether the old entry came back.
            last = Server.Agenda.All.First();
            Server.Agenda.Remove(last);
            Server.Agenda.Create(last.Id);
            throw new Refusal(Refusal.BadRequest);
        }));
        // Compares the object itself, since an equal entry under the same id would not be enough.
        Assert.Same(last, Server.Agenda.Find(last!.Id));
    }

    [Theory]
    [InlineData("Lord1001", "Lord1O01")]
    [InlineData("SQLite format", "SQLite formal")]
    // Without its head the player's row has no values.
    [InlineData("\u0008\u0019\u0015", "\0\0\0")]
    // All is there but the file's end.
    [InlineData("Lord1001", "Lord1001", 100)]
    public async Task Damaged_saves_are_kept_and_the_last_good_copy_goes_on(string written, string damaged, int missing = 0)
    {
        // The sex is set after the last start, so when it is found again below it comes from a
        // copy that was made later than that start.
        await LogIn();
        await Restart();
        await LogIn();
        await Do("LordAction.setSex", "sex", 1);
        // The file ends with this.
        Server.InTurn(() => Server.Players.Take("1001").Notes.SetString("much", new('x', 100_000)));
        // Latin1 turns each byte into one character and back, so only the bytes that match are
        // changed. Each pair above has the same length on both sides, which keeps everything else
        // at its place in the file. With missing at 0 nothing is cut off.
        await Server.Stop();
        // The file may hold older versions of a record too.
        var bytes = Encoding.Latin1.GetBytes((await File.ReadAllTextAsync(Saves, Encoding.Latin1)).Replace(written, damaged))[..^missing];
        await File.WriteAllBytesAsync(Saves, bytes);

        await StartServer();
        // The first request is answered with the news that the copy has been taken. The login
        // after it works as usual.
        Assert.Equal("server_saves_damaged", Enter(Server));
        await LogIn();
        Assert.Equal(("Lord1001", 1), (Server.Players.All.Single().Name, Server.Players.All.Single().State.GetInt("lord.sex")));
        // The damaged file is set aside byte for byte. A -wal file may lie beside it and is left
        // out, so that Single finds one.
        Assert.Equal(bytes,
            await File.ReadAllBytesAsync(Directory.GetFiles(SaveFolder, "*.damaged-*").Single(file => !file.EndsWith("-wal"))));
    }

    /// <summary>The copy of the start would be weeks old, and what is damaged by then would take its place.</summary>
    [Fact]
    public async Task Saves_are_copied_while_the_game_goes_on_as_long_as_they_are_sound()
    {
        await LogIn();
        await Restart();
        await LogIn();
        await Do("LordAction.setSex", "sex", 1);
        Server.Alone(Server.Store.Copy);
        // The copy as it is while the saves are sound, with the sex already set. Nothing below may
        // change a byte of it.
        var copy = await File.ReadAllBytesAsync(Path.Combine(SaveFolder, "world.copy.db"));

        // Both leave a file that SQLite itself finds in order: once the player's text can't be
        // read, once there is no record at all. A check of the file's structure alone would let
        // both into the copy.
        foreach (var damage in (string[])["UPDATE saved SET text = 'damaged' WHERE kind = 'player'", "DELETE FROM saved"])
        {
            // The store lets go of the file before another connection writes to it. Without
            // pooling that connection closes the file when it is disposed, and the store can open
            // it again.
            Server.Alone(Server.Store.Dispose);
            using (var line = new SqliteConnection($"Data Source={Saves};Pooling=False"))
            {
                line.Open();
                using var command = new SqliteCommand(damage, line);
                command.ExecuteNonQuery();
            }
            Server.Alone(Server.Store.Open);
            Server.Alone(Server.Store.Copy);
            Assert.Equal(copy, await File.ReadAllBytesAsync(Path.Combine(SaveFolder, "world.copy.db")));
        }

        // Stopping must not write the emptied world over the copy either, or the sex would be lost
        // here.
        await Server.Stop();
        await StartServer();
        Assert.Equal("server_saves_damaged", Enter(Server));
        await LogIn();
        Assert.Equal(1, Server.Players.All.Single().State.GetInt("lord.sex"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task What_is_played_after_the_disk_has_lost_the_saves_is_kept(bool isHalfLeft)
    {
        // Device-3 becomes 1001 and the usual device 1002. Device-2, who comes after the loss,
        // becomes 1003.
        await LogIn("device-3");
        await LogIn();
        // More than SQLite keeps in memory by itself, and before it a gap that is filled next.
        foreach (var length in (int[])[1_000_000, 4_000_000])
            Server.InTurn(() => Server.Players.Take("1002").Notes.SetString("much", new('x', length)));
        await Restart();
        // Until the first change the file's length counts.
        if (isHalfLeft)
            await LogIn("device-3");
        // The server is still running and has the file open, so the file is opened for sharing. It
        // either loses its second half or keeps its length and holds only zeros.
        await using (var file = new FileStream(Saves, FileMode.Open, FileAccess.Write, FileShare.ReadWrite))
        {
            if (isHalfLeft)
                file.SetLength(file.Length / 2);
            else
                await file.WriteAsync(new byte[file.Length]);
        }
        // This lord is new since the loss and was never in the file before. Finding him with his
        // sex set after the restart shows that play after the loss was kept, and not just an older
        // copy.
        await LogIn("device-2");
        await Do("LordAction.setSex", "sex", 1);
        await Restart();
        Assert.Equal("server_saves_damaged", Enter(Server));
        await LogIn("device-2");
        Assert.Equal(1, Server.Players.Find("1003")!.State.GetInt("lord.sex"));
    }

    [Theory]
    [InlineData("", false)]
    [InlineData(null, false)]
    [InlineData("", true)]
    [InlineData("damaged", true)]
    public async Task An_emptied_or_missing_file_does_not_cost_the_city(string? content, bool isCopyToo)
    {
        await LogIn();
        await Server.Stop();
        // Null leaves the file missing, and an empty text leaves it there with no bytes.
        File.Delete(Saves);
        if (content is not null)
            await File.WriteAllTextAsync(Saves, content);
        var copy = Path.Combine(SaveFolder, "world.copy.db");
        if (isCopyToo)
        {
            // An update has kept an older world.
            File.Move(copy, Path.Combine(SaveFolder, "world.before-9.db"));
            await File.WriteAllTextAsync(copy, content);
        }
        // The copy is taken at this start, but nobody hears of it. The news has to wait through
        // another stop and start for the first who enters.
        await StartServer();
        // It ends again before anybody has logged in.
        await Server.Stop();
        await StartServer();
        Assert.Equal("server_saves_damaged", Enter(Server));
        await LogIn();
        Assert.Equal("1001", Server.Players.All.Single().Id);
    }

    [Fact]
    public async Task Whoever_moves_both_files_away_begins_anew()
    {
        await LogIn();
        await Server.Stop();
        // A missing file beside a copy is a loss, and the copy takes its place. With both gone
        // there is nothing to go back to, and a new world begins without a warning.
        File.Delete(Saves);
        File.Delete(Path.Combine(SaveFolder, "world.copy.db"));
        await StartServer();
        Assert.Equal("ok", Enter(Server));
    }

    [Fact]
    public async Task Without_a_sound_copy_or_room_for_it_nothing_is_touched()
    {
        await LogIn();
        await Server.Stop();
        var copy = Path.Combine(SaveFolder, "world.copy.db");
        // Kept in memory, as the copy itself is spoiled below and put back at the end.
        var sound = await File.ReadAllBytesAsync(copy);
        await File.WriteAllTextAsync(Saves, "damaged");

        // What stands in the way of the copy stops it, as a full disk does.
        var obstacle = Directory.CreateDirectory(copy + ".ready");
        await AssertRefused("server_cannot_save");
        obstacle.Delete();
        await File.WriteAllTextAsync(copy, "damaged too");
        await AssertRefused("server_saves_ruined");
        Assert.Equal("damaged too", await File.ReadAllTextAsync(copy));
        await File.WriteAllTextAsync(Saves, "");
        await File.WriteAllTextAsync(copy, "");
        // Two empty files are ruined saves and not a new world, in contrast to two missing ones.
        await AssertRefused("server_saves_ruined", "");

        // A sound copy is enough to go on, even after all the refused starts.
        await File.WriteAllBytesAsync(copy, sound);
        await StartServer();
        Assert.Equal("1001", Server.Players.All.Single().Id);

        async Task AssertRefused(string code, string saves = "damaged")
        {
            await StartServer();
            // Asks twice, because this refusal must last, while the news of a copy that was taken
            // is told once.
            Assert.Equal((code, code), (Enter(Server), Enter(Server)));
            await Server.Stop();
            Assert.Equal(saves, await File.ReadAllTextAsync(Saves));
        }
    }

    [Fact]
    public async Task What_cannot_be_saved_is_refused_and_two_servers_never_share_a_folder()
    {
        await LogIn();
        // The first server is still running with this folder, so the second must keep out of it.
        await using (var second = new GameServer(new() { SaveFolder = SaveFolder }))
            Assert.Equal("server_saves_in_use", Enter(second));

        // Where a file stands no folder can be.
        await using var lost = new GameServer(new() { SaveFolder = Saves });
        Assert.Equal("server_cannot_save", Enter(lost));
        // The first server can still save after both others have failed.
        await Do("LordAction.setSex", "sex", 1);
    }

    [Fact]
    public async Task Players_of_earlier_versions_are_taken_over_once()
    {
        await Server.Stop();
        Directory.Delete(SaveFolder, recursive: true);
        Directory.CreateDirectory(SaveFolder);
        const string Player = """{"state":{"name":"Old","lord":{"lv":7,"k":1,"x":250,"y":250}},"notes":{}}""";
        // Cut off after 50 characters the JSON can't be read, so Old can only come from the spare
        // file.
        await File.WriteAllTextAsync(Path.Combine(SaveFolder, "1001.json"), Player[..50]);
        await File.WriteAllTextAsync(Path.Combine(SaveFolder, "1001.json.spare"), Player);
        // An earlier start was cut off before it came to them.
        await File.WriteAllTextAsync(Saves, "");
        await StartServer();
        Assert.Equal(("Old", 7), (Server.Players.Find("1001")!.Name, Server.Players.Find("1001")!.State.GetInt("lord.lv")));
        // If the old files were read again at the next start, the level would fall back from 8 to
        // 7.
        Server.InTurn(() => Server.Players.Take("1001").State.SetInt("lord.lv", 8));
        await Restart();
        // He has moved to where all others live.
        var lord = Server.Players.Find("1001")!.State;
        Assert.Equal((8, 2), (lord.GetInt("lord.lv"), lord.GetInt("lord.k")));
        Assert.NotEqual((250, 250), (lord.GetInt("x"), lord.GetInt("y")));

        // Whoever moves his world away wants a new city, and not that one again.
        await Server.Stop();
        // Removes the databases only. Whatever is left of the old player's JSON files must not
        // bring him back.
        foreach (var world in Directory.GetFiles(SaveFolder, "*.db*"))
            File.Delete(world);
        await StartServer();
        Assert.Equal("ok", Enter(Server));
        Assert.DoesNotContain(Server.Players.All, static player => player.Name == "Old");
    }

    [Fact]
    public async Task A_city_of_a_newer_version_is_refused_and_stays_as_it_is()
    {
        await LogIn();
        await Server.Stop();
        using (var line = new SqliteConnection($"Data Source={Saves};Pooling=False"))
        {
            line.Open();
            // The number is raised before the bytes are read for comparison, so any difference
            // later comes from the server's start or stop.
            using var number = new SqliteCommand("PRAGMA user_version = 999", line);
            number.ExecuteNonQuery();
        }
        var before = await File.ReadAllBytesAsync(Saves);
        await StartServer();
        Assert.Equal("server_saves_newer", Enter(Server));
        await Server.Stop();
        Assert.Equal(before, await File.ReadAllBytesAsync(Saves));
    }

    [Fact]
    public async Task Missing_steps_are_done_once_and_wholly_or_not_at_all()
    {
        await LogIn();
        await Server.Stop();
        var world = Names(Open());
        // Rename has done its work when the second step throws. The names read afterwards are the
        // old ones, so all steps of one opening are kept or dropped together.
        Assert.Equal("server_saves_too_old",
            Assert.Throws<StoreException>(Open(Rename, static _ => throw new FormatException()).Open).Code);
        Assert.Equal(world, Names(Open()));
        // Opened twice with the same steps: a step that ran again would make it Lord1001!!.
        for (var start = 0; start < 2; start++)
            Assert.Equal("lord Lord1001!", Names(Open(Rename)));
        // All of them hold the city, and what opens it.
        Assert.All(Directory.GetFiles(SaveFolder), static file => Assert.True(OperatingSystem.IsWindows()
            || File.GetUnixFileMode(file) == (UnixFileMode.UserRead | UnixFileMode.UserWrite), file));

        // The way back.
        File.Copy(Path.Combine(SaveFolder, $"world.before-{Upgrades.Steps.Count + 1}.db"), Saves, overwrite: true);
        Assert.Equal(world, Names(Open()));

        // Adds steps after the real ones, so that the saves just written count as older by as many
        // steps as are given.
        Store Open(params Action<Store>[] more) => new(SaveFolder, Log.Add) { Steps = [.. Upgrades.Steps, .. more] };

        static void Rename(Store store)
        {
            // Touches records in three ways: a changed text, a kind with a new name, and null,
            // which removes the record. That is why Names finds a lord and nothing else
            // afterwards.
            store.Change("player", static player =>
            {
                player.SetString("state.name", player.GetString("state.name") + "!");
                return player;
            });
            store.Rename("player", "lord");
            store.Change("agenda", static _ => null);
        }

        static string Names(Store store)
        {
            // The text is put together before the store is closed, and closing it lets the next
            // one open the same file.
            using (store)
                return string.Join(' ', from kind in (string[])["player", "lord", "agenda"]
                                        from record in store.Read(kind)
                                        select $"{kind} {JsonTree.Parse(record.Text)!.GetString("state.name")}".Trim());
        }
    }

    [Fact]
    public async Task A_gift_reaches_an_absent_lord_in_his_time_also_across_a_restart()
    {
        await LogIn();
        await Restart();
        Assert.Equal("", Server.Console.Run("caravan 1001 3600 RW1"));
        await Restart();
        // One second before the 3600 are over nothing has come. The time runs on from before the
        // restart and doesn't begin again with it.
        Server.Clock.Skip(3599);
        Assert.Null(Gift());
        Server.Clock.Skip(Span.Day);
        Assert.Equal(1, Gift()!.GetInt("RW1"));

        JsonTree? Gift() => Server.InTurn(() => Server.Players.Take("1001").Notes.GetSubJsonTree("gifts"));
    }

    [Fact]
    public async Task What_the_world_has_caught_up_on_is_saved_wholly_after_a_failure()
    {
        await LogIn();
        Server.Console.Run("caravan 1001 3600 RW1");
        // The caravan is due now, but no turn has run since, so the next one has to catch up on
        // it.
        Server.Clock.Skip(Span.Day);
        // For a moment the disk is gone.
        Server.Alone(Server.Store.Dispose);
        var away = Saves + ".away";
        File.Move(Saves, away);
        // A folder under the file's name keeps the store from opening the file or making a new
        // one.
        Directory.CreateDirectory(Saves);
        // The turns do nothing themselves and must fail all the same. The second shows that the
        // first failure wasn't forgotten.
        for (var i = 0; i < 2; i++)
            Assert.Throws<StoreException>(() => Server.InTurn(static () => { }));
        Directory.Delete(Saves);
        File.Move(away, Saves);

        await Do("LordAction.setSex", "sex", 1);
        await Restart();
        // Exactly one, so the gift was neither lost with the failed turns nor given again by each
        // of them.
        Assert.Equal(1, Server.InTurn(() => Server.Players.Take("1001").Notes.GetSubJsonTree("gifts"))!.GetInt("RW1"));
    }

    /// <summary>
    /// Sends the first request straight to the server and returns its code, so that a refusal can
    /// be read where a login would fail.
    /// </summary>
    static string Enter(GameServer server) =>
        JsonTree.Parse(server.Answer("IndexAction.index", JsonTree.Create("uid_type", "GU", "uid", "device-1")))!.GetString("msg");

    /// <summary>
    /// Stops first, since two servers can't use one folder at the same time.
    /// </summary>
    async Task Restart()
    {
        await Server.Stop();
        await StartServer();
    }
}

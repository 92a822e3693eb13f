/*
 * Checks what is kept on the device and for how long: the settings file, choices that expire,
 * sound channels, the frame rate and values stored per player. The file tests open PlayerPrefs on
 * a path of their own, and opening it again stands for a restart of the program. Dispose takes
 * PlayerPrefs off that path and clears the folder away.
 */
namespace Crownmere.Tests;

public sealed class SettingsTests : CoreTest
{
    /// <summary>
    /// The folder gets a fresh name for each test and is not created here, so saving has to create
    /// it.
    /// </summary>
    readonly string m_file = Path.Combine(Path.GetTempPath(), $"crownmere-{Guid.NewGuid():N}", "settings.json");

    public override void Dispose()
    {
        // Must come before the deletion, because switching files can still write settings that are
        // pending and would bring the folder back.
        PlayerPrefs.Open(null);
        if (Directory.Exists(Path.GetDirectoryName(m_file)))
            Directory.Delete(Path.GetDirectoryName(m_file)!, true);
        base.Dispose();
    }

    [Fact]
    public void Settings_outlive_the_program()
    {
        PlayerPrefs.Open(m_file);
        PlayerPrefs.SetInt("a.b", -5);
        PlayerPrefs.SetFloat("volume", 0.3f);
        PlayerPrefs.SetFloat("full", 1);
        PlayerPrefs.SetString("name", "Zoë \"the\" 1st");
        PlayerPrefs.SetInt("gone", 1);
        PlayerPrefs.DeleteKey("gone");

        // Nothing called Save, so the changes must reach the file by the time it is opened again.
        PlayerPrefs.Open(m_file);
        Assert.Equal((-5, 0.3f, 1f, "Zoë \"the\" 1st", false), (PlayerPrefs.GetInt("a.b"), PlayerPrefs.GetFloat("volume"),
            PlayerPrefs.GetFloat("full"), PlayerPrefs.GetString("name"), PlayerPrefs.HasKey("gone")));
        // A value of another kind counts as missing: "name" holds a text, so the default 7 comes
        // back.
        Assert.Equal(7, PlayerPrefs.GetInt("name", 7));
    }

    [Fact]
    public void Damaged_settings_are_kept_aside_and_the_game_goes_on()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(m_file)!);
        // Text cut off in the middle. Opening reports one error and starts empty, while the
        // unreadable content stays beside it under ".damaged".
        File.WriteAllText(m_file, "{\"name\":\"half");
        PlayerPrefs.Open(m_file);
        Assert.Equal("new", PlayerPrefs.GetString("name", "new"));
        Assert.Single(Errors);
        Assert.Equal("{\"name\":\"half", File.ReadAllText(m_file + ".damaged"));
    }

    [Fact]
    public void Settings_that_found_no_room_are_saved_when_there_is_some()
    {
        var folder = Path.GetDirectoryName(m_file)!;
        // A plain file under the folder's name keeps the folder from being created, so the save
        // fails and is reported once.
        File.WriteAllText(folder, "in the way");
        PlayerPrefs.Open(m_file);
        PlayerPrefs.SetInt("late", 1);
        PlayerPrefs.Save();
        Assert.Single(Errors);
        File.Delete(folder);
        // With the obstacle gone, switching away and back is enough for the unsaved value to reach
        // the file.
        PlayerPrefs.Open(null);
        PlayerPrefs.Open(m_file);
        Assert.Equal(1, PlayerPrefs.GetInt("late"));
    }

    [Fact]
    public void A_choice_can_be_remembered_for_a_while()
    {
        PlayerPrefsManager.SetInt("ask", 1, 60);
        Clock.UtcNow = Clock.UtcNow.AddSeconds(59);
        Assert.Equal(1, PlayerPrefsManager.GetInt("ask", 0));
        Clock.UtcNow = Clock.UtcNow.AddSeconds(1);
        // A lifetime of zero is over at once, so the default 0 comes back in the same second,
        // while 60 seconds still held after 59.
        PlayerPrefsManager.SetInt("ask", 1, 0);
        Assert.Equal(0, PlayerPrefsManager.GetInt("ask", 0));
    }

    [Fact]
    public void Sound_channels_follow_their_switch_and_are_stored_when_saved()
    {
        OtherManager.Reload();
        var settings = OtherManager.getInstance();
        settings.SetVoiceOnOff(OtherManager.Voice_Sound, OtherManager.State_Off);
        settings.SetVoiceValue(OtherManager.Voice_Background, 0.25f);
        OtherManager.Reload();
        // Reload gives a fresh instance that knows only what was stored, so the unsaved switch
        // still reads as on. The old instance in settings keeps its changes and stores them below.
        Assert.Equal(OtherManager.State_On, OtherManager.getInstance().GetVoiceOnOff(OtherManager.Voice_YuJing));

        settings.SaveData();
        OtherManager.Reload();
        var saved = OtherManager.getInstance();
        // Voice_YuJing has no switch set here; it follows that of Voice_Sound. The background
        // channel stays on and keeps its own volume.
        Assert.Equal((OtherManager.State_Off, OtherManager.State_On, 0.25f), (saved.GetVoiceOnOff(OtherManager.Voice_YuJing),
            saved.GetVoiceOnOff(OtherManager.Voice_Background), saved.GetVoiceValue(OtherManager.Voice_Background)));
    }

    [Fact]
    public void The_frame_rate_follows_what_happens_only_with_leave()
    {
        GlobalManager.eventService = Root.AddComponent<EventController>();
        var battery = Root.AddComponent<BatteryMgr>();
        battery.LateInit();
        // A rate that nothing else would set, so any change made without leave would show.
        Time.TargetRate = 77;
        battery.OnBattleEnd();
        Assert.Equal(77, Time.TargetRate);

        OtherManager.getInstance().SetAutoFps(true);
        battery.OnBattleStart();
        battery.OnBattlePause();
        battery.OnShowGuideDialog(false);
        // Neither the pause nor the closed dialog lowers the rate of the battle; entering the city
        // brings it to 30.
        var fighting = Time.TargetRate;
        GlobalManager.eventService.FireEvent("enter_City_state");
        Assert.Equal((ConfigManager.misc.GetInt("max_frame_rate", 30), 30), (fighting, Time.TargetRate));
    }

    [Fact]
    public void Each_player_has_values_of_their_own()
    {
        var (first, second) = (Player("1"), Player("2"));
        // By now main_actor is the second player, so the storage must hold on to the uid of its
        // own player.
        first.SetString("orders", "x");
        Assert.Equal(("x", ""), (first.GetString("orders", ""), second.GetString("orders", "")));

        static PlayerLocalStorageController Player(string uid)
        {
            var player = GlobalManager.main_actor = new GameObject(uid);
            player.AddComponent<PropController>().SetString("lord.uid", uid, false);
            var storage = player.AddComponent<PlayerLocalStorageController>();
            // Runs the start of the new storage while main_actor is still its player.
            World.RunStarts();
            return storage;
        }
    }

    [Fact]
    public void A_player_of_a_new_world_inherits_nothing_from_his_namesake()
    {
        // Keys that carry the player's uidk at the front or in the middle, or his uid. The key
        // "sound_off" carries neither and must outlive the change.
        string[] owned = ["GU_1_1001_guideRecordId", "open.GU_1_1001.hero", "1001_orders"];
        PlayerPrefs.SetInt("sound_off", 1);
        LogIn(100);
        Array.ForEach(owned, static key => PlayerPrefs.SetString(key, "x"));

        LogIn(100);
        Assert.All(owned, static key => Assert.True(PlayerPrefs.HasKey(key)));

        LogIn(200);
        Assert.All(owned, static key => Assert.False(PlayerPrefs.HasKey(key)));
        Assert.True(PlayerPrefs.HasKey("sound_off"));

        static void LogIn(int born)
        {
            var player = new GameObject("player").AddComponent<PropController>();
            // Both ids are the same at each log-in; only reg_time tells a new player from the old
            // one, so 100 again keeps the keys and 200 removes them.
            player.SetJson(JsonTree.Create("lord", JsonTree.Create("uid", "1001", "uidk", "GU_1_1001"), "reg_time", born));
            PlayerLocalStorageController.ForgetNamesake(player);
        }
    }
}

/*
 * Runs the start of the client against a real GameServer on this machine, from settings and notice
 * to tables and archives. The constructor starts the server, points ResourceManager at it and
 * gives players, archives and cache their places in one temporary folder. Pack puts an archive
 * where the server offers it, so it has to come before InitBasicConfig in a test. Finish and
 * RunUntil then run frames until the loading is over.
 */
using System.IO.Compression;
using Crownmere.Server;

namespace Crownmere.Tests;

public sealed class StartupTests : ResourceTest
{
    readonly string m_folder = Directory.CreateTempSubdirectory("crownmere-").FullName;
    readonly GameServer m_server;

    public StartupTests()
    {
        m_server = new(new()
        {
            SaveFolder = Path.Combine(m_folder, "players"), ArchiveFolder = Path.Combine(m_folder, "archives"), Seed = Luck.Of(this),
        });
        m_server.Start().Wait();
        ResourceManager.clientConfig = JsonTree.Parse(BuiltIn.Find<TextAsset>("client")!.text)!;
        ResourceManager.SetCurrentServerConfig(m_server.ClientSettings);
        ArchiveCache.Folder = Path.Combine(m_folder, "cache");
        // Pack creates files here, and ZipFile.Open doesn't create a missing folder.
        Directory.CreateDirectory(Path.Combine(m_folder, "archives"));
    }

    public override void Dispose()
    {
        // The server goes first, so that it no longer uses the folder when that is deleted.
        StopServer();
        ArchiveCache.Folder = null;
        Directory.Delete(m_folder, recursive: true);
        base.Dispose();
    }

    [Fact]
    public void The_start_reads_settings_lists_notice_and_tables()
    {
        // The built-in settings must lead to this test's server before Begin starts reading them.
        BuiltIn.Change("server", m_server.ClientSettings);
        // The first line is the status. Each section after it belongs to a language: its first
        // line becomes the title and the rest the content, so English gives Hello and two lines.
        m_server.Notice =
            "{\"channel\":\"crownmere\",\"status\":\"closed\"}\r\n---German\nHallo\n---English\nHello\nline 1\nline 2\n---French\nBonjour";
        GlobalManager.Begin();
        RunUntil(() => UIMgr.instance.IsUIActive("NoticeUI"));
        BuiltIn.Remove<TextAsset>("server");
        Assert.Equal((1f, m_server.Url), (ResourceManager.progress, ResourceManager.serverUrl));
        Assert.Equal("""{"title":"Hello","content":"line 1\nline 2\n"}""", ResourceManager.notice.ToString());
        Assert.Equal("closed", ResourceManager.statusCfg.GetString("status"));
        // No archive was offered, so nothing may have been cached.
        Assert.False(Directory.Exists(ArchiveCache.Folder));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Newer_tables_come_from_the_server_once()
    {
        // The table lies in a subfolder, yet it is asked for by its bare name.
        Pack("script.zip", ("deep/misc2.json", """{ "a": 1 }"""));
        Assert.Equal("ok", Finish(ResourceManager.instance.InitBasicConfig(false)));
        Assert.Equal(1, ConfigManager.GetConfig("misc2")!.GetInt("a"));
        // Tables that the archive doesn't hold still come from the program.
        Assert.NotNull(ConfigManager.GetConfig("building"));
        Assert.Single(Directory.GetFiles(ArchiveCache.Folder!));
        // There is no waiting here: the archive was loaded during the start, so the request is
        // over at once.
        Assert.True(ResourceManager.DownloadAssetBundle("script")!.isLoadOver);
    }

    [Fact]
    public void A_stopped_server_is_named_and_the_next_one_tried()
    {
        // Nothing should answer at the first place, so the download has to move on to the second.
        var places = new List<string> { "http://127.0.0.1:1", m_server.Url + "files" };
        ResourceManager.SetCurrentServerConfig(JsonTree.Create("down_url", places));
        Assert.Equal("ok", Finish(ResourceManager.DownloadUpdateConfig(false)));
        // The list has been replaced by the one address that worked.
        Assert.Equal(m_server.Url + "files", ResourceManager.serverConfig.GetString("down_url"));
        Assert.Equal("", ResourceManager.m_loading_error);

        StopServer();
        Assert.NotEqual("ok", Finish(ResourceManager.instance.InitBasicConfig(true)));
        Assert.StartsWith("download file error: " + m_server.Url, ResourceManager.m_loading_error);
    }

    [Fact]
    public void Objects_wait_for_the_archives_that_hold_them()
    {
        Pack("letters.pack", ("seal.json", "red"), ("bell.wav", "ding"));
        Assert.Equal("ok", Finish(ResourceManager.instance.InitBasicConfig(false)));

        // The path leads to seal.json in the archive, without its folder or ending.
        var load = new WaitForLoadAsset<TextAsset>("mail/seal");
        ResourceManager.ScheduleWaitForRequest(load);
        RunUntil(() => load.isLoadOver);
        Assert.Equal("red", load.GetObject()!.text);
        Assert.Equal("ding"u8, Speaker.Recorded[ResourceManager.LoadAudioClip("sound/bell")!.Name]);

        var archive = AssetBundleManager.instance.GetAssetBundle("letters")!;
        // The reference is counted while load hasn't been disposed.
        Assert.Equal(1, archive.refCount);
        load.Dispose();
        // An archive out of use outlasts the ordinary clearing; only the immediate one below drops
        // it.
        AssetBundleManager.instance.UnloadUnusedBundles(immediately: false);
        Assert.Same(archive, AssetBundleManager.instance.GetAssetBundle("letters"));
        AssetBundleManager.instance.UnloadUnusedBundles(immediately: true);
        Assert.Null(AssetBundleManager.instance.GetAssetBundle("letters"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_damaged_archive_is_reported_and_asked_for_again(bool isCutShort)
    {
        Pack("letters.pack", ("seal.json", "red"));
        Assert.Equal("ok", Finish(ResourceManager.instance.InitBasicConfig(false)));
        var file = Path.Combine(m_folder, "archives", "letters.pack");
        var whole = File.ReadAllBytes(file);
        // One wrong bit in the first file's own bytes, which follow its name, leaves the archive's directory whole.
        var wrong = whole.ToArray();
        // IndexOf finds the name in front of the data, not its second mention in the directory at
        // the end of the archive.
        wrong[whole.AsSpan().IndexOf("seal.json"u8) + "seal.json".Length + 1] ^= 1;
        // Half a ZIP has lost the directory at its end and can't even be opened, while the wrong
        // bit shows only on unpacking. Both have to end in the same error.
        File.WriteAllBytes(file, isCutShort ? whole[..(whole.Length / 2)] : wrong);

        var first = AssetBundleManager.instance.LoadAssetBundleAsync("letters", false)!;
        RunUntil(() => first.isLoadOver);
        Assert.Equal((IWaitForLoad.STATE.ERROR, "The archive is damaged."), (first.state, first.error));
        Assert.Single(Errors);

        File.WriteAllBytes(file, whole);
        // The failed load must not be remembered: this request has to fetch the restored file.
        var second = AssetBundleManager.instance.LoadAssetBundleAsync("letters", false)!;
        RunUntil(() => second.isLoadOver);
        Assert.Equal("red", ResourceManager.LoadTextAsset("seal"));
    }

    /// <summary>
    /// A test may stop the server itself before Dispose does, so stopping twice has to work.
    /// </summary>
    void StopServer() => m_server.Stop().Wait();

    void Pack(string archive, params (string Name, string Text)[] files)
    {
        // Create mode fails if the archive exists, so each name can be packed once per test. The
        // archive's directory is written when zip is disposed, at the end of the method.
        using var zip = ZipFile.Open(Path.Combine(m_folder, "archives", archive), ZipArchiveMode.Create);
        foreach (var (name, text) in files)
        {
            // Each entry is closed before the next turn, as an archive being created allows only
            // one open entry at a time.
            using var file = new StreamWriter(zip.CreateEntry(name).Open());
            file.Write(text);
        }
    }
}

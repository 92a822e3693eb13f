using System.Collections;
using Crownmere.Server;

namespace Crownmere.Tests;

/// <summary>A world with the managers that load things.</summary>
public abstract class ResourceTest : CoreTest
{
    readonly List<string> m_texts = [];

    protected ResourceTest()
    {
        StartScene.Build();
        GlobalManager.eventService = GlobalManager.root.AddComponent<EventController>();
        GlobalManager.root.AddComponent<AssetBundleManager>();
        GlobalManager.root.AddComponent<ResourceManager>();
        ResourceManager.clientConfig = new();
        ConfigManager.ClearScript();
        ResourceManager.UnloadUnUsedAssetCache(immediately: true);
        Misses.Clear();
        Run(1);
    }

    public override void Dispose()
    {
        m_texts.ForEach(BuiltIn.Remove<TextAsset>);
        ConfigManager.ClearScript();
        base.Dispose();
    }

    /// <summary>Puts a table or language into the program for this test alone.</summary>
    protected void AddText(string name, string text)
    {
        m_texts.Add("localization/" + name);
        BuiltIn.Add("localization/" + name, () => new TextAsset(text));
    }

    /// <summary>Runs a routine to its result.</summary>
    protected string? Finish(IEnumerator steps)
    {
        var routine = ResourceManager.instance.StartCoroutine<string>(steps);
        RunUntil(() => routine.coroutine.Done);
        return routine.Value;
    }
}

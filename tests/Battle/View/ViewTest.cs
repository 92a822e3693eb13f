namespace Crownmere.Tests;

/// <summary>Single units of a battle that doesn't run: the test moves the battle clock itself.</summary>
public abstract class ViewTest : CoreTest
{
    protected ViewTest()
    {
        StartScene.Build();
        GlobalManager.Begin();
    }

    /// <summary>A unit of a model with some of the usual components, started in their order.</summary>
    protected static GameObject Put(string model, params ReadOnlySpan<Type> parts)
    {
        var unit = GlobalManager.CreatePrefab(null, model + (BattleMgr.isNoGraphics ? "_server" : ""))!;
        unit.AddComponent<EventController>();
        unit.AddComponent<PropController>().StartNow();
        foreach (var part in parts)
            unit.AddComponent(part);
        foreach (var part in unit.GetComponents<XBattleSmartBehaviour>().ToList())
            part.StartNow();
        return unit;
    }

    /// <summary>Runs ticks of the battle for one component.</summary>
    protected static void Tick(XBattleSmartBehaviour part, int ticks)
    {
        for (var i = 0; i < ticks; i++)
        {
            part.ManualUpdate();
            part.ManualLateUpdate();
            GlobalManager.battleTimeMgr.ManualUpdate();
        }
    }
}

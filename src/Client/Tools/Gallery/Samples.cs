using System.Collections;

namespace Crownmere;

/// <summary>
/// Beside screens that show nothing by themselves: how to open each with something to look at. Every such class is found by
/// itself. A screen with several faces is there once for each, with a word behind its name: "TipUI item".
/// </summary>
public interface ISamples
{
    Dictionary<string, Action> Screens { get; }

    /// <summary>
    /// What the screen tour would take for faults of a sample, although it is meant to be so: the beginnings of its lines, such as
    /// "empty list rows".
    /// </summary>
    Dictionary<string, string[]> Meant => [];

    /// <summary>Screens to which no way leads in the game, since others do their work.</summary>
    string[] OnlyHere => [];
}

/// <summary>Opens screens for the gallery, the command line and the screen tour.</summary>
public static class Samples
{
    static readonly Lazy<List<ISamples>> s_books = new(static () => [.. Classes.Make<ISamples>(typeof(Samples).Assembly)]);

    static readonly Lazy<Dictionary<string, Action>> s_all = new(static () =>
        s_books.Value.SelectMany(static book => book.Screens).ToDictionary());

    static string s_awaited = "";

    /// <summary>What the open sample still has to do.</summary>
    static readonly List<Action<GameObject>> s_plans = [];

    /// <summary>All screens, those with several faces several times.</summary>
    public static IEnumerable<string> Names => s_all.Value.Keys.Concat(Layouts.Screens.Except(s_all.Value.Keys.Select(ScreenOf)));

    /// <summary>A widget in the middle of the screen, for what opens beside something.</summary>
    public static GameObject Target
    {
        get
        {
            if (field.IsAlive())
                return field;
            field = new GameObject("sample", UIMgr.uiRoot) { Layer = UIMgr.uiRoot.Layer };
            field.AddComponent<Widget>();
            return field;
        }
    }

    /// <summary>True when a sample shows all that it wants to, and the server has answered.</summary>
    public static bool AreReady => s_plans.Count == 0 && GlobalManager.requestMgr.IsIdle;

    /// <summary>What a sample declares as no fault.</summary>
    public static string[] MeantBy(string name) => [.. s_books.Value.SelectMany(book => book.Meant.GetValueOrDefault(name) ?? [])];

    /// <summary>Whether a sample's screen needs no way to it.</summary>
    public static bool IsOnlyHere(string name) => s_books.Value.Exists(book => book.OnlyHere.Contains(ScreenOf(name)));

    public static string ScreenOf(string name) => name.Split(' ')[0];

    /// <summary>Opens a screen with its sample, or with its first one when only the screen is named.</summary>
    public static GameObject? Open(string name)
    {
        s_plans.Clear();
        if ((s_all.Value.GetValueOrDefault(name) ?? s_all.Value.FirstOrDefault(sample => ScreenOf(sample.Key) == name).Value) is { } open)
            open();
        else
            UIMgr.instance.ShowUI(name);
        return UIMgr.instance.GetUI(ScreenOf(name));
    }

    /// <summary>Opens a screen of an event as it looks when the player has come so far.</summary>
    internal static void Show(EventView own, string screen, JsonTree view, JsonTree? ps = null)
    {
        Player.UpdatePropertySet(new() { [own.Place] = view });
        UIMgr.instance.ShowUI(screen, ps);
    }

    /// <summary>
    /// Does something on a sample's screen as soon as that shows what it was opened with and the server has answered; what was done before
    /// would be undone. Several plans are carried out in their order.
    /// </summary>
    public static void Then(string screen, Action<GameObject> act)
    {
        s_plans.Add(act);
        UIMgr.instance.StartRoutine(Wait());

        IEnumerator Wait()
        {
            yield return null;
            while (s_plans.Contains(act) && !(s_plans[0] == act && GlobalManager.requestMgr.IsIdle
                && UIMgr.instance.GetUI(screen)?.GetComponent<XUI>()?.IsInitOver() == true))
                yield return null;
            // Another sample may have been opened meanwhile.
            if (s_plans.Remove(act))
                act(UIMgr.instance.GetUI(screen)!);
        }
    }

    /// <summary>Chooses a tab in the same way.</summary>
    /// <param name="screen">The sample's screen.</param>
    /// <param name="tabs">The row of tabs.</param>
    /// <param name="tab">The tab.</param>
    public static void Choose(string screen, string tabs, string tab) =>
        Then(screen, shown => shown.GetWidget<UIToggleEx>(tabs).SetTab(tab, true));

    /// <summary>Opens a screen as soon as the player is at home.</summary>
    public static void OpenAtHome(string name)
    {
        s_awaited = name;
        // Made now, while the window still opens.
        _ = s_all.Value;
        UIMgr.instance.eventService.SetEventListener("ui_show." + GlobalManager.DEFAULT_UI_NAME, UIMgr.instance, OnHome, once: true);
    }

    static void OnHome(XEvent e) => Open(s_awaited);
}

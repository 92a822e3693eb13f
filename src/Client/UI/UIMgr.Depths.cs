namespace Crownmere;

/// <remarks>
/// Who lies in front of whom. Panels are drawn by depth, and widgets by depth inside their panel: an opened screen goes above
/// all others and takes its own panels along.
/// </remarks>
public sealed partial class UIMgr
{
    public const int FRONT_DEPTH = 10000;

    const int ScreenStep = 20, CloudDepth = 100000, NetworkDepth = 200000;
    const string LastDepth = "textureEnd";

    /// <summary>Depths by texture name for objects of the world map and of the city. They grow with each new texture.</summary>
    readonly Dictionary<string, int> worldDepth = new()
    {
        ["MapTile3"] = 1, ["MapTile2"] = 2, ["MapTile9"] = 2, ["MapTile1"] = 5, ["MapTile4"] = 7, ["MapTile9_1"] = 6, ["Font Texture"] = 52,
        ["MapTile3_old"] = 1, ["MapTile2_old"] = 2, ["MapTile1_old"] = 5, ["MainUI3"] = 20, ["WorldMainUI_New"] = 22, ["autograph"] = 53,
        [LastDepth] = 30,
    };

    readonly Dictionary<string, int> mainCityDepth = new() { [LastDepth] = 20 };

    public static int GetDepth(GameObject ui) => ui.GetComponent<Panel>()?.Depth ?? ui.GetComponent<Widget>()?.Depth ?? throw NoDepth();

    public static void SetDepth(GameObject ui, int depth)
    {
        if (ui.GetComponent<Panel>() is { } panel)
            panel.Depth = depth;
        else
            (ui.GetComponent<Widget>() ?? throw NoDepth()).Depth = depth;
    }

    public static int GetMinDepth(GameObject go) =>
        go.GetComponentsInChildren<Widget>().Select(static w => w.Depth).DefaultIfEmpty(int.MaxValue).Min();

    public static int GetMaxDepth(GameObject go) => go.GetComponentsInChildren<Widget>().Select(static w => w.Depth).Append(0).Max();

    public static int GetMaxPanelDepth(Panel? exclude = null) =>
        uiRoot.GetComponentsInChildren<Panel>().Where(p => p != exclude).Select(static p => p.Depth).Append(0).Max();

    /// <summary>The highest depth that a screen must climb over: that of all others but loading and top-layer ones.</summary>
    public static int GetPanelMaxDepth(GameObject ui, Panel exclude)
    {
        var screen = exclude.gameObject;
        return screen.Name switch
        {
            "CloudLoadingUI" => CloudDepth,
            "NetworkLoadingUI" => NetworkDepth,
            _ => Panel.Shown.Where(Counts).Select(static p => p.Depth).Append(0).Max(),
        };

        bool Counts(Panel panel) => panel.gameObject.Name is not ("hudRoot" or "forwardUI" or ArrowManager.GUIDE_NAME)
            && panel.gameObject.IsInside(ui) && !panel.gameObject.IsInside(screen)
            && GetWidgetParentXUI(panel.gameObject) switch
            {
                { uiType: XUI.UI_TYPE.LoadingUI } => false,
                { uiType: XUI.UI_TYPE.TOP } top => top.uiName == "DeleteAccountPromptUI" && screen.Name == "SelectServerUI",
                _ => true,
            };
    }

    /// <summary>Puts a screen or a part with a panel of its own above all others, or just above one other.</summary>
    public void BringFront(XUIBehaviour cur_ui, XUIBehaviour? target_ui = null)
    {
        if (cur_ui.gameObject.GetComponentInParent<Panel>() is not { } panel)
            return;
        panel.Depth = target_ui?.gameObject.GetComponentInParent<Panel>() is { } target
            ? GetPanelMaxDepth(target.gameObject, panel) + 1
            : GetPanelMaxDepth(uiRoot, panel) + ScreenStep;
        AdjustDepthRecursive(panel.gameObject, false);
    }

    /// <summary>
    /// Lifts the pop-ups that are open over a screen that came after them and belongs below. What lies over a pop-up without a shade of
    /// its own, such as a page of a hub, comes along.
    /// </summary>
    public void BringPopupsFront(XUI below)
    {
        var open = m_curShowUIList.Where(static ui => ui is { Destroyed: false, ActiveSelf: true })
            .Select(static ui => ui.GetComponent<XUI>()!)
            .Where(ui => ui != below && ui.IsInitOver() && !ui.isFullScreenType && (ui.HasShade || ui.uiType == XUI.UI_TYPE.POP));
        foreach (var popup in open.SkipWhile(static ui => !ui.HasShade).ToList())
            BringFront(popup);
    }

    /// <summary>Puts a panel that opens inside a screen in front of the screen's others.</summary>
    public static void LiftInScreen(GameObject part)
    {
        if (part.GetComponent<Panel>() is not { } panel || part.GetComponentInParent<XUI>() is not { } screen)
            return;
        panel.Depth = screen.gameObject.GetComponentsInChildren<Panel>()
            .Where(other => !other.gameObject.IsInside(part)).Select(static other => other.Depth).Append(0).Max() + 1;
        AdjustDepthRecursive(part, false);
    }

    /// <summary>Gives a closed screen the depth back that it started with.</summary>
    public void BringBack(XUIBehaviour xui)
    {
        if (xui.gameObject.GetComponentInParent<Panel>() is not { } panel)
            return;
        panel.Depth = xui.initDepth;
        AdjustDepthRecursive(panel.gameObject, false);
    }

    public void ToggleFront(GameObject ui) => Widget.ShiftDepths(ui, GetDepth(ui) <= FRONT_DEPTH ? FRONT_DEPTH : -FRONT_DEPTH);

    /// <summary>Numbers the panels below an object, and on request its widgets, in the order of the tree.</summary>
    public static void AdjustDepthRecursive(GameObject go, bool adjustWidget, int refWidgetDepth = 0)
    {
        var panelDepth = go.GetComponentInParent<Panel>()?.Depth ?? 0;
        var widgetDepth = refWidgetDepth != 0 ? refWidgetDepth : go.GetComponent<Widget>()?.Depth ?? 0;
        Number(go, ref widgetDepth);

        void Number(GameObject at, ref int last)
        {
            // Most objects have no children, and screens have thousands.
            if (at.Children.Count == 0)
                return;
            foreach (var child in at.Children)
            {
                if (child.GetComponent<Panel>() is { } panel)
                {
                    panel.Depth = ++panelDepth;
                    var inner = 0;
                    Number(child, ref inner);
                    continue;
                }
                if (adjustWidget && child.GetComponent<Widget>() is { } widget)
                    widget.Depth = ++last;
                Number(child, ref last);
            }
        }
    }

    public static void AdjustDepthRecursiveOnlyPanel(GameObject go, int refWidgetDepth = 0)
    {
        if (go.GetComponentInParent<Panel>() is not null)
            AdjustDepthRecursive(go, false, refWidgetDepth);
    }

    /// <summary>The screen that a widget belongs to.</summary>
    public static XUI? GetWidgetParentXUI(GameObject? wg)
    {
        if (!wg.IsAlive())
            GlobalManager.LogException(new ArgumentNullException(nameof(wg), "GetWidgetParentXUI wg is null"));
        return wg.Alive()?.GetComponentInParent<XUI>();
    }

    /// <summary>The names from the root down to an object.</summary>
    public static string GetGameObjectPath(GameObject go) =>
        go.Parent is { } parent ? $"{GetGameObjectPath(parent)}/{go.Name}" : go.Name;

    /// <summary>The last place in the drawing order that an object uses.</summary>
    public static int FindMaxRenderQueue(GameObject ui) => ui.GetComponentsInChildren<Widget>().Select(static w => w.RenderQueue)
        .Append(ui.GetComponentInParent<Panel>()?.StartingRenderQueue ?? 0).Max();

    /// <summary>Gives widgets depths by texture: 1 for those of the world map, else for those of the city.</summary>
    public void AutoDepth(GameObject go, int type) => AutoDepth(go, type == 1 ? worldDepth : mainCityDepth);

    public void AutoDepth(GameObject go, Dictionary<string, int> dic)
    {
        foreach (var widget in go.GetComponentsInChildren<Widget>())
        {
            if (widget.StaticDepth)
                continue;
            var name = TextureOf(widget);
            if (!dic.TryGetValue(name, out var depth))
                dic[name] = dic[LastDepth] = depth = dic[LastDepth] + 1;
            widget.Depth = depth;
        }
    }

    static string TextureOf(Widget widget) => widget switch
    {
        Label => "Font Texture",
        PictureBox { Texture: { } texture } => texture.Name,
        Sprite { Atlas: { } atlas } => atlas.Name,
        _ => LastDepth,
    };

    static ArgumentException NoDepth() => new("not widget or panel!");
}

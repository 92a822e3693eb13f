namespace Crownmere;

/// <summary>The layer over the scene: names that follow soldiers, and loot that flies from where it was won to where it is kept.</summary>
public sealed partial class HudMgr : XSmartBehaviour
{
    public const string LOOT_MONEY_RES = "cssRoot/loot_money", LOOT_SCORE_RES = "cssRoot/loot_score",
        LOOT_ITEM_RES = "cssRoot/loot_item";

    const float GrowSeconds = 0.4f, HoldSeconds = 0.3f, FlySeconds = 0.5f, FadeSeconds = 0.4f, FirstScale = 0.4f, LastScale = 0.3f;

    /// <summary>The part of the screen that shows the scene, as shares of the whole: a battle in a small picture doesn't fill it.</summary>
    public float xVpPercent = 1, yVpPercent = 1, xVpOffset, yVpOffset;

    public static HudMgr instance => GlobalManager.hudRoot.GetOrAdd<HudMgr>();

    public void SetDepth(int depth)
    {
        if (GetComponent<Panel>() is { } panel)
            panel.Depth = depth;
    }

    public void LootMoney(Vector3 start_pos, int money, Vector3 targetUIWorldPos, Action? cb = null) =>
        LootAmount(LOOT_MONEY_RES, start_pos, money, targetUIWorldPos, cb);

    public void LootScore(Vector3 start_pos, int score, Vector3 targetUIWorldPos, Action? cb = null) =>
        LootAmount(LOOT_SCORE_RES, start_pos, score, targetUIWorldPos, cb);

    public void LootItem(Vector3 start_pos, string item_id, int count, Vector3 targetUIWorldPos, Action? cb = null)
    {
        LootWidget(start_pos, targetUIWorldPos, LOOT_ITEM_RES, out var widget, cb: cb);
        widget?.FindComponent<XViewBox>()?.SetItem(item_id, count);
    }

    /// <summary>Lets an item with values of its own fly to where loot goes.</summary>
    public void LootItem(Vector3 start_pos, JsonTree item, Vector3 targetUIWorldPos, Action? cb = null)
    {
        LootWidget(start_pos, targetUIWorldPos, LOOT_ITEM_RES, out var widget, cb: cb);
        widget?.FindComponent<XViewBox>()?.SetItem(item);
    }

    /// <summary>Lets a styled piece fly from a place of the scene to one of the interface. The caller may fill it meanwhile.</summary>
    public void LootWidget(Vector3 start_pos, Vector3 targetUIWorldPos, string widgetName, out GameObject? widget, float delay = 0,
        Action? cb = null) => LootWidget(start_pos, targetUIWorldPos, widgetName, GlobalManager.hudRoot, out widget, delay, cb);

    public void LootWidget(Vector3 start_pos, Vector3 targetUIWorldPos, string widgetName, GameObject prarent, // sic
        out GameObject? widget, float delay = 0, Action? cb = null)
    {
        widget = XStyleMgr.AddWidget(prarent, widgetName);
        if (widget is not null)
            __PlayLootAnimation(start_pos, widget, targetUIWorldPos, delay, cb);
    }

    /// <summary>Grows, holds still, flies, fades, and goes back to the pool.</summary>
    public void __PlayLootAnimation(Vector3 startWorldPos, GameObject hudObject, Vector3 targetUIWorldPos, float delay, Action? cb)
    {
        var from = UIMgr.WorldPosToDesktopPos(startWorldPos);
        var to = UIMgr.UIWorldPosToDesktopPos(targetUIWorldPos);
        var scale = hudObject.LocalScale;
        (hudObject.LocalPosition, hudObject.LocalScale) = (from, scale * FirstScale);

        var flight = hudObject.CheckAddComponent<UITweenSequence>();
        flight.Clear();
        flight.SetOnFinished(() =>
        {
            cb?.Invoke();
            XStyleMgr.DestroyWidget(hudObject);
        });
        flight.AddTweener(Move("scale", GrowSeconds, scale));
        flight.AddTweener(Move("position", HoldSeconds, from));
        flight.AddTweener(JsonTree.Create("type", "group",
            "value", JsonTree.Create("1", Move("position", FlySeconds, to), "2", Move("scale", FlySeconds, new Vector3(LastScale)))));
        flight.AddTweener(Move("alpha", FadeSeconds, 0f));
        if (delay <= 0)
            flight.Begin();
        else
            DelayCall(delay, _ =>
            {
                if (hudObject.IsAlive() && hudObject.ActiveSelf)
                    flight.Begin();
            }, "Error From HudMgr.__PlayLootAnimation, ");
    }

    /// <summary>Adds what this layer needs in a battle to what is loaded before one.</summary>
    public static void GetPreLoadResource(Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads)
    {
        foreach (var piece in (ReadOnlySpan<string>)
            [LOOT_ITEM_RES, LOOT_MONEY_RES, "cssRoot/flow_item", "cssRoot/flow_tip", "cssRoot/flow_combat_tip"])
            preloads[piece] = WaitForLoadLevel.enProloadTypes.Template;
        preloads["texture/mask/hero_circle_mask"] = WaitForLoadLevel.enProloadTypes.Texture;
    }

    void LootAmount(string piece, Vector3 start, int amount, Vector3 target, Action? cb)
    {
        LootWidget(start, target, piece, out var widget, cb: cb);
        widget?.FindComponent<Label>().SetText($"+{amount:N0}");
    }

    static JsonTree Move(string type, float seconds, object target) => JsonTree.Create("type", type, "duration", seconds, type, target);
}

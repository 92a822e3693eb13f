namespace Crownmere;

/// <remarks>Small motions, effects and checks that many screens share.</remarks>
public sealed partial class UIMgr
{
    public enum UISlideType { LEFT_TO_RIGHT, RIGHT_TO_LEFT, TOP_TO_BOTTOM, BOTTOM_TO_TOP }

    /// <summary>The sound of a reward that the player has taken.</summary>
    public void PlayClaim() => PlaySound("sound/click_finish", OtherManager.Voice_Building_Task);

    /// <summary>Plays a sound as loud as the player set its channel; its number among the playing sounds, or 0.</summary>
    public int PlaySound(string sound_name, string type = OtherManager.Voice_Sound)
    {
        var settings = OtherManager.getInstance();
        return settings.GetVoiceOnOff(type) == OtherManager.State_On
            ? Speaker.Current.Play(sound_name, settings.GetVoiceValue(type)) : 0;
    }

    /// <summary>Shows an effect right in front of a widget, for some seconds or until its owner removes it.</summary>
    public GameObject? PlayFX(Widget wg, string fx_name, float time = 0, GameObject? parent = null)
    {
        // Below the widget's own panel, or nothing could lie between its widgets.
        if (GlobalManager.CreatePrefab(parent ?? wg.Panel?.gameObject ?? uiRoot, fx_name) is not { } effect)
            return null;
        effect.Position = wg.gameObject.Position;
        effect.CheckAddComponent<UIFXRenderQueueModifier>().m_target = wg;
        if (time > 0)
            effect.Destroy(time);
        return effect;
    }

    /// <summary>Lets an object swell and shrink again to its natural size.</summary>
    public static void ShowUIWidgetScaleAnimation(GameObject go, float scaleFactor, float keepTime) =>
        TweenScale.Begin(go, keepTime / 2, new(scaleFactor)).SetOnFinished(() => TweenScale.Begin(go, keepTime / 2, Vector3.One));

    /// <summary>Shows an object as if it were stamped on the page.</summary>
    public static void StampEffect(GameObject go, Action? cb = null)
    {
        go.SetActive(true);
        go.LocalScale = new(5);
        TweenScale.Begin(go, 0.3f, Vector3.One).SetOnFinished(cb);
    }

    /// <summary>Lets a widget come in from beyond the edge of the screen to where it stands.</summary>
    public static void SlideOutEffect(GameObject go, UISlideType type, Action? cb = null)
    {
        go.SetActive(true);
        if (go.GetComponentInChildren<Widget>() is not { } widget)
            return;
        var corners = widget.WorldCorners;
        var size = corners[2] - corners[0];
        var half = GlobalManager.uiCamera.Corners(0)[2];
        var pivot = widget.Pivot.Offset();
        var home = widget.gameObject.Position;
        var from = type switch
        {
            UISlideType.LEFT_TO_RIGHT => home with { X = -half.X - (1 - pivot.X) * size.X },
            UISlideType.RIGHT_TO_LEFT => home with { X = half.X + pivot.X * size.X },
            UISlideType.BOTTOM_TO_TOP => home with { Y = -half.Y - (1 - pivot.Y) * size.Y },
            _ => home with { Y = half.Y + pivot.Y * size.Y },
        };
        widget.gameObject.Position = from;
        var tween = TweenPosition.Begin(widget.gameObject, 0.5f, home, inWorld: true);
        tween.Ease = Ease.BounceOut;
        tween.SetOnFinished(cb);
    }

    /// <summary>The icon of a currency by its property name: "money", "diamond" or a resource's.</summary>
    public static string GetResourceIcon(string type)
    {
        foreach (var (_, row) in ConfigManager.GetTable("currency"))
        {
            if (row is JsonTree currency && currency.GetString("property") == type)
                return currency.GetString("icon");
        }
        return "";
    }

    /// <summary>Whether the player can pay; says so when not.</summary>
    public static bool CheckHaveMoney(int count) => CheckHave("money", count, "s_error_no_enough_money");

    public static bool CheckHaveDiamond(int count) => CheckHave("diamond", count, "s_error_no_enough_diamond");

    /// <summary>Switches on the children of one name and all others off; the last one that is on.</summary>
    public static GameObject? MutualActivate(GameObject parent, string child_name)
    {
        GameObject? chosen = null;
        foreach (var child in parent.GetSubObjects())
        {
            child.SetActive(child.Name == child_name);
            if (child.ActiveSelf)
                chosen = child;
        }
        return chosen;
    }

    static bool CheckHave(string property, int count, string refusal)
    {
        if (count == 0 || Player.GetInt(property) >= count)
            return true;
        instance.ShowMessage(refusal);
        return false;
    }
}

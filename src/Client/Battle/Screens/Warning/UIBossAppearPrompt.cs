namespace Crownmere;

/// <summary>Tells the player for a moment that a boss is near, while the battle goes on.</summary>
public sealed class UIBossAppearPrompt : XOverlayUI
{
    public const string Name = "BossAppearPromptUI";

    const float GrownSize = 2, GrowSeconds = 0.2f;

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UIMgr.instance.PlaySound("sound/dungeon_open");
        var banner = xSubObject("Banner");
        banner.LocalScale = new(GrownSize);
        TweenScale.Begin(banner, GrowSeconds, Vector3.One);
        DelayCall(ConfigManager.misc.GetFloat("boss_appear_prompt_keep_time"), _ => CloseUI());
    }
}

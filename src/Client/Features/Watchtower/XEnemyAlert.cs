using static Crownmere.UIWatchTowerWarningColor;

namespace Crownmere;

/// <summary>The edge of the screen pulses in the player's warning colour while somebody marches on his city.</summary>
public sealed class XEnemyAlert : XUIBehaviour
{
    public override void OnStart()
    {
        foreach (var news in (string[])["OnSyncMarchList", WatchTowerController.StatusChange, "enter_city", ColorChange])
            UIMgr.instance.eventService.SetEventListener(news, this, _ => UpdateAttackAlert());
        UpdateAttackAlert();
    }

    void UpdateAttackAlert()
    {
        var picture = WarningNow() is { } kind ? WatchTowerController.GetWarningColorSpriteName(kind) : null;
        gameObject.GetElement("glow").SetActive(picture is not null);
        if (picture is not null)
            gameObject.GetWidget<Sprite>("glow").SetSpriteName(picture);
    }

    /// <summary>What the player is to be warned of; null for nothing.</summary>
    public static WarningType? WarningNow()
    {
        if (!GlobalManager.main_actor.IsAlive())
            return null;
        var isSeen = WatchTower.NeedAlert(out var isAttack);
        var isNear = WorldMap.GetMarchInfoTargetToSelf(out var isAttackNear);
        return isAttack || isAttackNear ? WarningType.Enemy : isSeen || isNear ? WarningType.Friend : null;
    }
}

/*
 * Lets the player choose a warning colour for enemies and one for friends, and the number of
 * soldiers from which attacks are reported. Colours are kept on the device through
 * WatchTowerController, while the limit goes to the server and counts only after its answer. Both
 * ways end in Changed, which redraws the window and then tells the listeners of ColorChange.
 */
namespace Crownmere;

/// <summary>How the watchtower warns: in which colours, and from how many soldiers on.</summary>
public sealed class UIWatchTowerWarningColor : XUI
{
    /// <summary>Sent when the player has chosen.</summary>
    public const string ColorChange = "WatchTowerWarningColorChange";

    public enum WarningType { Enemy, Friend }

    /// <summary>
    /// The order matters: the number is saved as the player's choice, picks the picture name in
    /// WatchTowerController, and pairs with the colours in WatchtowerArt. The names matter too, as
    /// "warning_red" is a sprite.
    /// </summary>
    public enum WarningColor { NoColor, red, blue, yellow, purple, green }

    public UIWatchTowerWarningColor() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("WatchTowerWarningColorUI");

    public override void OnClickScreen() => CloseUI();

    protected override void Refresh()
    {
        UpdateColorItem("EnemyWarning", WarningType.Enemy, WarningType.Friend);
        UpdateColorItem("FriendWarning", WarningType.Friend, WarningType.Enemy);
        UpdateEnemyLimit();
    }

    void UpdateColorItem(string row, WarningType type, WarningType other)
    {
        var chosen = WatchTowerController.GetWarningColor(type);
        xWidget<XList>(row + "/colors").Fill(Enum.GetValues<WarningColor>(), (cell, color) =>
        {
            cell.GetWidget<Sprite>("color").SetSpriteName($"warning_{color}");
            cell.GetElement("select").SetActive(color == chosen);
            cell.SetListener(_ =>
            {
                if (color == chosen)
                    return;
                // Enemy and friend may not share a colour. The other one's choice is read at the
                // click, so it is up to date.
                if (color == WatchTowerController.GetWarningColor(other))
                {
                    UIMgr.instance.ShowMessage("canntUseColor");
                    return;
                }
                WatchTowerController.SetWarningColor(type, color);
                Changed();
            });
        });
    }

    void UpdateEnemyLimit()
    {
        var limits = ConfigManager.rules.GetTree("watchtower_warn_num");
        // This is a key of the rule table, not a number of soldiers; the limit is looked up by it.
        var chosen = Player.GetString("ArmyInfoLog.warn_type", "0");
        // The one that warns of everybody comes last.
        xWidget<XList>("LimitList").Fill(limits.GetKeys().OrderBy(key => limits.GetInt(key) == 0 ? int.MaxValue : limits.GetInt(key)),
            (cell, key) =>
            {
                var limit = limits.GetInt(key);
                cell.GetWidget<Label>("Num").SetText(limit == 0 ? Localization.Get("Einwanderung_desc3") : XUtil.ToFormatString(limit, 1));
                cell.GetElement("select").SetActive(key == chosen);
                cell.SetListener(_ =>
                {
                    if (key != chosen)
                        WatchTower.SetWatchTower(key, new(WhileOpen(_ => Changed())));
                });
            });
    }

    /// <summary>
    /// The cells remember what was chosen when they were filled, so they must be filled again or a
    /// click would be compared with the old choice.
    /// </summary>
    void Changed()
    {
        Refresh();
        UIMgr.instance.eventService.FireEvent(ColorChange);
    }
}

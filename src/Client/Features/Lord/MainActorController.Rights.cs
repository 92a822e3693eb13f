namespace Crownmere;

/// <remarks>What the lord's castle and titles let him do.</remarks>
public sealed partial class MainActorController
{
    const int King = 1;

    (LordState State, bool IsKing) m_standing;

    /// <summary>His title in the kingdom.</summary>
    public int titleID => Player.GetInt("lord.titleId");

    /// <summary>He rules the kingdom.</summary>
    public bool IsKing => titleID == King;

    /// <summary>His title in the ancient realm, as long as he holds it.</summary>
    public int holyTitleID
    {
        get => Player.GetInt("lord.ancientTitleEndTime") >= Now ? Player.GetInt("lord.ancientTitle") : 0;
        set => Player.SetInt("lord.ancientTitle", value, true);
    }

    public int tarotKnightsTitleID => Player.GetInt("lord.tarotKnightsTitle");

    public bool holyCanTransfer
    {
        get => Player.GetBool("lord.transfer");
        set => Player.SetBool("lord.transfer", value, true);
    }

    /// <summary>How many outfits he may keep ready.</summary>
    public int GetEquipmentChangeNum() => GearRules.MostOutfits(Tables, City.castleLevel);

    /// <summary>Whether the lord may take a hero's face.</summary>
    /// <param name="tip">Why not.</param>
    public bool CheckHeroCanUse(string heroid, out string tip)
    {
        var row = ConfigManager.GetRow("hero", heroid);
        tip = !Heroes.CheckHeroUnLockByOpenDay(heroid, false) ? Localization.Get("heroCanUse", row.GetInt("open_day"))
            : City.castleLevel < row.GetInt("city_lv") ? Localization.Get("msg_unlock_castleLv", row.GetInt("city_lv")) : "";
        return tip == "";
    }

    /// <summary>The tasks of the first seven days.</summary>
    public JsonTree? GetSevenTaskView(int flag) => Player.GetSubJsonTree($"sevenTaskView{flag}");

    /// <summary>Pages for captives and kings close when he is that no more.</summary>
    void OnStanding(XEvent e)
    {
        if (m_standing == (state, IsKing))
            return;
        m_standing = (state, IsKing);
        UIMgr.instance.OnMembership();
    }
}

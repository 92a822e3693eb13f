namespace Crownmere;

/// <remarks>In the mines heroes march alone. Their soldiers join them there, and can't be chosen.</remarks>
public sealed partial class UISelectArmyToMarch
{
    static bool IsInMines => GlobalManager.is_mine_war_map;

    /// <summary>Those whom the lord can send out by himself come without any hero.</summary>
    int SoldiersInMines => OwnArmy + m_heroes.Sum(id => SoldiersOf(tp, Heroes.GetHeroByID(id)!))
        + (int)WorldController.LearnedInMines(MineSkill.Soldiers);

    int OwnArmy => ArmyRules.Soldiers(City.CastleRow, Buffs.GetTotalBuffValue(BuffKeys.MARCH_SIZE) + Added(BuffKeys.MARCH_SIZE),
        Buffs.GetTotalBuffValue(BuffKeys.CORP_LIMIT) + Added(BuffKeys.CORP_LIMIT));

    void RaiseInMines()
    {
        var barracks = MineArmies.BarracksOf(Player.GetSubJsonTree("maincity.building_list"));
        m_army!.ShowFixed(MineArmies.Spread(Tables, barracks, Player.GetSubJsonTree("techView.tech"), SoldiersInMines));
        topFrame!.FitTo(xWidget<ScrollView>("Panel"), xWidget<Widget>("list").Height, LeastHeight);
    }
}

namespace Crownmere;

/// <remarks>
/// How many soldiers of each kind go along: never more than may march, and for a field just enough to carry what is there.
/// </remarks>
public sealed partial class UISelectArmyToMarch
{
    const string LoadBuff = "10_wt";

    SoldierAmounts? m_army;

    List<(string Id, XNumSelectProcessBar Amount)> Rows => m_army!.Rows;

    int curSoldierCount => m_army!.Total;

    int maxSoldierCount
    {
        get
        {
            if (IsInMines)
                return SoldiersInMines;
            var led = m_heroes.Sum(id => SoldiersOf(tp, Heroes.GetHeroByID(id)!));
            var all = led + (IsHunt ? 0 : ArmyRules.Soldiers(City.CastleRow,
                Buffs.GetTotalBuffValue(BuffKeys.MARCH_SIZE) + Added(BuffKeys.MARCH_SIZE)));
            if (Plan.Supply is not null)
                return Math.Min(all, WorldController.GetSupplyTroopsMaxNums(Room ?? 0, Plan.Supply, m_heroes));
            // The first one there may bring more than fit into his hall. Whoever takes the lead of others can't.
            return NeedsHeroes && tp != MARCH_TP.MARCH_TP_DEF ? all : Math.Min(Room ?? int.MaxValue, all);
        }
    }

    /// <summary>So many can do something at a building of the alliance; null where all can.</summary>
    int? Hands => Plan.IsBuilding ? ConfigManager.rules.GetInt("union_build_person") : null;

    /// <summary>So much is worth carrying, by its weight.</summary>
    float Harvest => tp != MARCH_TP.MARCH_TP_COLLECT ? float.MaxValue : !Plan.IsShared ? Plan.Left * ItemWeight
        : Math.Min(Plan.Left * ItemWeight, Plan.Known.GetFloat("collectSpeed") * ConfigManager.rules.GetInt("collection_limit"));

    /// <summary>How heavy one of the good is that the army shall bring home.</summary>
    float ItemWeight => Math.Max(1, ConfigManager.GetConfig("item", Plan.Good)?.GetFloat("item_weight") ?? 1);

    void ShowRows()
    {
        // Whoever is out now comes back, and can go then.
        m_army!.Show(IsAutomatic ? static kind => kind.GetInt("curnum") + kind.GetInt("march") : null);
        topFrame!.FitTo(xWidget<ScrollView>("Panel"), xWidget<Widget>("list").Height, LeastHeight);
    }

    void SelectAllOrNone()
    {
        if (curSoldierCount > 0)
        {
            foreach (var (_, amount) in Rows)
                amount.SetNum(0, false);
        }
        else
        {
            AskForHeroes();
            SelectQuick();
        }
        ShowTotals();
    }

    /// <summary>Hunters follow heroes only, and so do those who join a full army. Without any nobody can be chosen.</summary>
    void AskForHeroes()
    {
        if (m_heroes.Count == 0 && (IsHunt || maxSoldierCount < 1) && !UIMgr.instance.IsUIActive("AutoHiddenMessageUI"))
            UIMgr.instance.ShowMessage(IsHunt ? "dungeon_function_25" : "supply_needs_heroes");
    }

    /// <summary>
    /// Who goes first. The best fight; the plainest gather and build as well as they, and the city needs the others.
    /// </summary>
    IEnumerable<(string Id, XNumSelectProcessBar Amount)> Proposed => !Plan.IsForWork ? Rows
        : Rows.OrderBy(static row => SoldierController.Grade(row.Id)).ThenByDescending(static row => SoldierController.Load(row.Id));

    /// <summary>How much the chosen ones carry, by its weight.</summary>
    float Load => GetWtBuffValue() * Rows.Sum(static row => (long)row.Amount.curNum * SoldierController.Load(row.Id));

    /// <summary>Adds soldiers as long as there is room for them and something to do.</summary>
    void SelectQuick()
    {
        foreach (var (id, amount) in Proposed)
        {
            var room = Math.Min(maxSoldierCount, Hands ?? int.MaxValue) - curSoldierCount;
            var wanted = MathF.Ceiling((Harvest - Load) / (GetWtBuffValue() * SoldierController.Load(id)));
            amount.SetNum(amount.curNum + (int)Math.Max(0, Math.Min(Math.Min(room, amount.MaxNum - amount.curNum), wanted)), false);
        }
    }

    /// <summary>Whom the player has chosen stays so, as far as he may go. Hunters need their full strength.</summary>
    void KeepChosen()
    {
        SendSomeHome();
        if (IsHunt)
            SelectQuick();
    }

    /// <summary>Fewer may go than the player has called. Those who come last stay at home, and nobody goes in their place.</summary>
    void SendSomeHome()
    {
        var tooMany = curSoldierCount - maxSoldierCount;
        foreach (var (_, amount) in Proposed.Reverse())
        {
            var staying = Math.Clamp(tooMany, 0, amount.curNum);
            amount.SetNum(amount.curNum - staying, false);
            tooMany -= staying;
        }
    }

    void ShowTotals()
    {
        var (army, (k, x, y)) = (Rows.Where(static row => row.Amount.curNum > 0).ToList(), Plan.Place);
        xLabel("allSoldierCountLbl").SetText((IsAutomatic && curSoldierCount < AutoCollectController.GetMinSoldier() ? Tints.Worse : "")
            + XUtil.ToFormatString(curSoldierCount, 1));
        xLabel("soldierLimitLbl").SetText($"/{XUtil.ToFormatString(maxSoldierCount, 1)}");
        xLabel("allWeightLbl").SetText(XUtil.ToFormatString(Room ?? (long)MathF.Round(Load / ItemWeight), 1));
        var seconds = army.Count == 0 ? 0 : WorldMap.GetMarchTime(Plan.Known.GetInt("distance"),
            WorldController.GetMarchSpeed(tp, army.ConvertAll(static row => row.Id), false), tp, k, x, y,
            skin_buff: Pace, map_tp: Plan.Target, extParams: Plan.Details);
        xLabel("needTimeLbl").SetText(XCountdown.GetTimeString(XCountdown.MODE.H_M_S, seconds));
        xButton("SelectSoldier").SetTextKey(curSoldierCount > 0 ? "teleport_function_67" : "teleport_function_58");
        UpdateLight();
    }

    float GetWtBuffValue() => 1 + Buffs.GetTotalBuffValue(LoadBuff) + Added(LoadBuff);

    /// <summary>What the talents and the outfit that go with the army add to those of its lord.</summary>
    float Added(string buff) => m_outfitChange.GetFloat(buff) + m_talents.Chosen.GetFloat(buff) - m_talents.Usual.GetFloat(buff);

    /// <summary>The army goes with other talents or in another outfit now, which may lead fewer soldiers.</summary>
    void ShowStrength()
    {
        ShowPanel();
        if (IsInMines)
            RaiseInMines();
        else
            SendSomeHome();
        ShowTotals();
    }

    /// <summary>A lair has a buff of its own for those on their way to it.</summary>
    bool IsToLair => tp == MARCH_TP.MARCH_TP_MASS_PUBLISH && Plan.Target == MAP_TP.BOSS;

    string Haste => IsToLair ? BuffKeys.SPD_LAIRMARCH : MarchRules.PaceOf(tp).Buff;

    /// <summary>What makes this army faster than others of its lord: its look, and the talents and the outfit that go with it.</summary>
    JsonTree Pace
    {
        get
        {
            var (pace, buff) = (Plan.Known.GetTree("skin_buff").Clone(), MarchRules.PaceOf(tp).Buff);
            if (buff != "")
                pace[Haste] = pace.GetFloat(Haste) + Added(buff);
            return pace;
        }
    }
}

namespace Crownmere;

/// <remarks>The souls that the church keeps.</remarks>
public sealed partial class UIChurchRevivalSoldier
{
    const int WithWater = 1, WithDiamonds = 2;
    const string Revive = "ChurchPanel/Bottom/ReviveBtn", ReviveForDiamonds = "ChurchPanel/Bottom/DiamondReviveBtn";

    /// <summary>What all souls together take, be they cheaper today or not. The well gives as much.</summary>
    long needWater;

    /// <summary>The diamonds that may be spent here in a day, those that were, and those that the choice costs.</summary>
    long m_diamond_max_limit, m_diamond_used, m_totalNeedDiamond;

    int m_lastTime;

    /// <summary>The chosen souls, by their soldiers' ids.</summary>
    JsonTree Chosen
    {
        get
        {
            var chosen = new JsonTree();
            foreach (var row in SoulRows.Where(static row => row.Chosen > 0))
                chosen[row.Soldier] = row.Chosen;
            return chosen;
        }
    }

    List<SoldierChoice> SoulRows => [.. xWidget<XList>("list").Select(static row => row.gameObject.GetComponent<SoldierChoice>()!)];

    /// <summary>Lets the water rise while the player watches, and by all that he has missed after a pause.</summary>
    public override void SmartUpdate()
    {
        if (!Rise())
            return;
        if (Tab == EmergencyTab)
        {
            UpdateReviveList();
            return;
        }
        UpdateTopView();
        UpdateBotton();
    }

    /// <summary>Counts the water anew: what the server has told, and what the well has given since. It gives to either room.</summary>
    void CountWater()
    {
        (m_curWaterNum, m_lastTime) = (Church.SoulWater, Church.StartTime);
        needWater = Price(Sorted(Church.SoulSoldierList), 1);
        Rise();
    }

    /// <summary>Adds what the well has given in the minutes that are over; false when that is nothing.</summary>
    bool Rise()
    {
        var minutes = (Now - m_lastTime) / Span.Minute;
        if (minutes < 1 || m_curWaterNum >= needWater)
            return false;
        m_lastTime += minutes * Span.Minute;
        for (; minutes > 0 && GetRecoverSpeed() is > 0 and var speed; minutes--)
            m_curWaterNum += speed;
        return true;
    }

    /// <summary>The choice that the church has proposed; null before that.</summary>
    string? m_proposed;

    /// <summary>Shows the church anew, and proposes those whom the water suffices for. Whom the player has chosen himself stays so.</summary>
    public void UpdateChurchUI()
    {
        CountWater();
        var (souls, own) = (Sorted(Church.SoulSoldierList), m_proposed is null || m_proposed == $"{Chosen}" ? null : Chosen);
        var proposed = own ?? SoldierChoice.Within(souls, chosen => Price(Sorted(chosen)) <= m_curWaterNum);
        xWidget<XList>("list").Fill(souls, (row, soul) =>
        {
            var (id, count) = soul;
            row.GetComponent<SoldierChoice>()!.Show(id, (int)count, (int)Math.Min(count, proposed.GetInt64(id)), OnChosen, () =>
                UIDeleteSoldier.Show(id, (int)count, UpdateChurchUI, 2));
        });
        if (own is null)
            m_proposed = $"{Chosen}";
        xWidget<EmptyState>("noSouls").Show(souls.Count == 0);
        xSubObject("dismissToggle").SetActive(souls.Count > 0);
        m_isFilling = true;
        xWidget<Toggle>("dismissToggle").Value = own is not null && SoulRows.TrueForAll(static row => row.Chosen == row.All);
        m_isFilling = false;
        UpdateTopView();
        OnChosen();
        UpdateRedPoint();
    }

    /// <summary>The church ticks its box itself, which chooses nobody.</summary>
    bool m_isFilling;

    void WireSouls()
    {
        xButton(Revive).SetListener(_ => ReviveSouls());
        xButton(ReviveForDiamonds).SetListener(_ => ReviveSoulsForDiamonds());
        xWidget<Toggle>("dismissToggle").OnChange.Add(toggle =>
        {
            foreach (var row in m_isFilling ? [] : SoulRows)
                row.Choose(toggle.Value ? int.MaxValue : 0);
        });
    }

    void ShowSouls(JsonTree info)
    {
        TakeAllowance(info);
        UpdateChurchUI();
    }

    void TakeAllowance(JsonTree info) =>
        (m_diamond_max_limit, m_diamond_used) = (info.GetInt64("diamond_max_limit"), info.GetInt64("diamond_used"));

    /// <summary>The best soldiers come first.</summary>
    static List<(string Id, long Count)> Sorted(JsonTree soldiers) => [.. soldiers.GetKeysArray().Select(id => (id, soldiers.GetInt64(id)))
        .OrderByDescending(static soul => SoldierRows.GetInt(soul.id + ".grade"))
        .ThenBy(static soul => SoldierRows.GetInt(soul.id + ".type"))];

    long Price(IEnumerable<(string Id, long Count)> souls) => Price(souls, GetWaterMul());

    /// <param name="discount">What is left of the prices.</param>
    static long Price(IEnumerable<(string Id, long Count)> souls, float discount) => ChurchRules.Saved(
        souls.Sum(soul => ChurchRules.Water(soul.Count, SoldierRows.GetInt64(soul.Id + ".cost_water"), discount)),
        Buffs.GetTotalBuffValue(BuffKeys.WATER_COST));

    void OnChosen()
    {
        var chosen = Sorted(Chosen);
        totalNeedWater = Price(chosen);
        m_totalNeedDiamond = m_diamond_max_limit < 1 ? 0 : (long)decimal.Ceiling(chosen.Sum(static soul => Diamonds(soul.Id) * soul.Count));
        UpdateBotton();
    }

    static decimal Diamonds(string soldier) => (decimal)SoldierRows.GetFloat(soldier + ".ancient_cure_D");

    void UpdateTopView()
    {
        var room = ChurchRules.SoulLimit(Effect, Buffs.GetTotalBuffValue(BuffKeys.TEMPLE_CAPACITY),
            Buffs.GetTotalBuffValue(BuffKeys.B38_CAPACITY));
        xLabel("totalSoul").SetText(Share(Sorted(Church.SoulSoldierList).Sum(static soul => soul.Count), room));
        var limit = GetWaterLimit();
        xLabel("SpeedNum").SetText(GetRecoverSpeed() is > 0 and var speed
            ? Localization.Get("church_speed", XUtil.ToFormatString(speed, 1))
            : Localization.Get(m_curWaterNum < limit ? "church_suffices" : "church_well_full"));
        xLabel("CurWater").SetText(XUtil.OutOf(m_curWaterNum, limit));
        xWidget<WaterOrb>("orb").Goal = limit < 1 ? 0 : (float)m_curWaterNum / limit;
    }

    void UpdateBotton() // sic
    {
        var (chosen, rest) = (Sorted(Chosen), m_diamond_max_limit - m_diamond_used);
        var old = ChurchRules.Saved(chosen.Sum(static soul => soul.Count * SoldierRows.GetInt64(soul.Id + ".cost_water")),
            Buffs.GetTotalBuffValue(BuffKeys.WATER_COST));
        ShowWater(Revive, old);
        xWidget<PriceTag>(ReviveForDiamonds).ShowIfAny(m_totalNeedDiamond);
        xLabel("ResidueTips")
            .SetText(m_diamond_max_limit < 1 ? "" : (Lord.diamond >= m_totalNeedDiamond && rest < m_totalNeedDiamond ? Tints.Worse : "")
                + Localization.Get("wold_Diamond_therapy2", XUtil.ToFormatString(rest, 1)));
        xSubObject(ReviveForDiamonds).SetActive(m_diamond_max_limit >= 1);
        foreach (var (button, isAllowed) in new[] { (Revive, true), (ReviveForDiamonds, rest > 0) })
        {
            xButton(button).IsEnabled = chosen.Count > 0;
            xSubObject(button).SetPossible(chosen.Count > 0 && isAllowed);
        }
        xSubObject("ChurchPanel/Bottom").LayRow(gap: 12);
    }

    void ReviveSouls()
    {
        if (Chosen is not { Count: > 0 } chosen)
            UIMgr.instance.ShowMessage("hospital_selectWounded");
        else if (m_curWaterNum < totalNeedWater)
            UIMgr.instance.ShowMessage("church_lack_HolyWater");
        else
            Agreement.To([(ChurchRules.HolyWater, totalNeedWater)], () => Church.SurviveSoldier(chosen, WithWater, OnRevived));
    }

    void ReviveSoulsForDiamonds()
    {
        var (rest, price) = (m_diamond_max_limit - m_diamond_used, m_totalNeedDiamond);
        if (rest <= 0)
            UIMgr.instance.ShowMessage("wold_Diamond_therapy6");
        else if (Shop.CheckDiamondEnough(price, true))
            UIChurchSoldierDiamonTip.Show(m_diamond_max_limit, m_diamond_used, price, _ =>
                Agreement.To([("D", Math.Min(price, rest))], () => Church.SurviveSoldier(Within(rest), WithDiamonds, OnRevived)));
    }

    /// <summary>As many of the chosen souls as some diamonds suffice for, the best first.</summary>
    JsonTree Within(decimal diamonds)
    {
        var affordable = new JsonTree();
        foreach (var (id, count) in Sorted(Chosen))
        {
            var each = Diamonds(id);
            var part = each > 0 ? Math.Min(count, (long)(diamonds / each)) : count;
            if (part > 0)
                affordable[id] = part;
            diamonds -= part * each;
            if (part < count)
                break;
        }
        return affordable;
    }

    void OnRevived(JsonTree info)
    {
        TakeAllowance(info);
        m_proposed = null;
        if (IsActive())
            UpdateChurchUI();
    }
}

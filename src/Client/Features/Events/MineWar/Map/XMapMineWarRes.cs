/*
 * Draws one mine on the map from its cell's record. SetItem is the way in: it finds the mine's
 * config row, sets signs, holder and minerals, and then either starts the routine of a fresh burst
 * or shows the mine at rest. The routine ends in that same resting look. The last id and level are
 * kept between calls to spare a needless change of sprite, and m_enter holds the routine so that
 * the next call can stop it.
 */
using System.Collections;

namespace Crownmere;

/// <summary>A mine of the mine war: who digs there, and what minerals have burst out and wait to be fetched.</summary>
public sealed class XMapMineWarRes : XMapContested
{
    const int Spar = (int)ResType.MINE_SPAR, AboveHolder = -77, BelowHolder = -108;

    /// <summary>Only the richest mines burst, and so long one sees it.</summary>
    const string Richest = "4";
    const int BurstSeconds = 10;

    const string Gleam = "mine_war_res_", Birth = "mine_war_birth_", Burst = "mine_war_burst_";

    int m_lastId;
    string m_lastLv = "";
    Routine? m_enter;

    public override void SetItem(JsonTree? data)
    {
        var (id, lv) = (data?.GetInt("info.id") ?? 0, data?.GetString("lv", "1") ?? "");
        // Id 13 at level 4 looks up "13.4". Without data or a row the method leaves before it has
        // touched anything, so the former look stays.
        if (data is null || ConfigManager.GetConfig("mine_war_resource", $"{id}.{lv}") is not { } row)
            return;
        var castle = xWidget<Sprite>("castle");
        if (id != m_lastId || lv != m_lastLv)
            castle.SetSpriteNameAndAdjust($"{MapMgr.instance.GetTileIdByBuildType((int)MAP_TP.RES, id, data.GetInt("lv", 1))}");
        ShowSigns(data, Localization.Get(row.GetString("name_key")));
        var bar = xSubObject("ProgressBar");
        // With no holder's name to make room for, the bar sits 31 units higher.
        bar.LocalPosition = bar.LocalPosition with { Y = data.GetString("uN") == "" ? AboveHolder : BelowHolder };

        var holder = data.GetString("uid");
        xSubObject("occupied").SetActive(holder != "");
        xWidget<Sprite>("occupied").SetSpriteName(holder == Lord.uidk ? "image_Gwofang" : "image_Gfeimengyou");
        ShowMinerals(data);

        // A routine from an earlier call would go on switching parts on and off over the new look.
        // It may also have left "upgrade_res_e" on, which only its last step turns off, so that is
        // done here as well.
        StopRoutine(m_enter);
        m_enter = null;
        xSubObject("upgrade_res_e").SetActive(false);
        if (ChcekPlayEnterEffect(id, lv))
            m_enter = StartRoutine(PlayEnterAnimation(id, lv));
        else
            UpdateResEffectSpAnimation(id, lv);
        (m_lastId, m_lastLv) = (id, lv);
        castle.SetListener(_ => UIWorldMap.OpenCell(data));
    }

    /// <summary>Whether minerals have just burst out here.</summary>
    public static bool ChcekPlayEnterEffect(int id, string lv) // sic
    {
        if (id != Spar || lv != Richest || MineWar is not { } war)
            return false;
        var bursts = war.GetIntList($"times_list.{war.GetString("join_times_no")}.burst_mineral_time");
        // A burst at 1000 counts as fresh from 1000 to 1009. If none is past yet, the default 0
        // makes this false. The times must rise, or TakeWhile would stop too early.
        return Now < bursts.TakeWhile(static time => time <= Now).LastOrDefault() + BurstSeconds;
    }

    /// <summary>How the mine looks when nothing happens.</summary>
    public void UpdateResEffectSpAnimation(int id, string lv)
    {
        Show(isBorn: true);
        // Has to follow Show, which turns "res_e" on for every kind of mine; only spar keeps it.
        xSubObject("res_e").SetActive(id == Spar);
        if (id == Spar)
            Play("res_e", $"{Gleam}{lv}_");
    }

    /// <summary>The ground trembles, the crystals break through, and the mine stands there.</summary>
    public IEnumerator PlayEnterAnimation(int id, string lv)
    {
        Show(isBorn: false);
        Play("birth_res_e", Birth);
        yield return new WaitSeconds(3);
        xSubObject("upgrade_res_e").SetActive(true);
        Play("upgrade_res_e", Burst);
        yield return new WaitSeconds(1);
        // After 4 seconds the mine appears beneath the burst, which stays on for 2 more, so the
        // switch is covered.
        UpdateResEffectSpAnimation(id, lv);
        yield return new WaitSeconds(2);
        xSubObject("upgrade_res_e").SetActive(false);
    }

    public override void ClearData()
    {
        // Forgetting both makes the next SetItem set the sprite again, even for the same mine.
        base.ClearData();
        (m_lastId, m_lastLv) = (0, "");
    }

    void ShowMinerals(JsonTree data)
    {
        var minerals = Minerals.Of(data);
        xSubObject("minerals").SetActive(minerals.Left > 0);
        xLabel("mineralNum").SetText(minerals.Count);
        xSubObject("mineral").SetListener(_ => UIMiningAreaResMonster.Show(data, minerals.Kind, minerals.NextId, minerals.NextAmount));
    }

    void Show(bool isBorn)
    {
        foreach (var part in (ReadOnlySpan<string>)["castle", "res_e"])
            xSubObject(part).SetActive(isBorn);
        foreach (var part in (ReadOnlySpan<string>)["birth_castle", "birth_res_e"])
            xSubObject(part).SetActive(!isBorn);
    }

    void Play(string part, string prefix)
    {
        var sprite = xWidget<Sprite>(part);
        var frames = sprite.GetComponent<SpriteAnimation>()!;
        frames.NamePrefix = prefix;
        // Birth and burst are played as events and must start at their first frame; the gleam is
        // not rewound, since each SetItem may come through here.
        if (prefix is Birth or Burst)
            frames.ResetToBeginning();
        sprite.MakePixelPerfect();
    }
}

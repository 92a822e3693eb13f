/*
 * Sets the units of both sides next to each other, with their power, their combat values and the
 * rate of each value. OnShow takes the counts it is given, or else those of CombatStatMgr, and
 * looks to the current battle for the players' names. UpdateUI fills the head and both lists, then
 * evens out the facing rows, and fits the scroll view last because its height depends on those
 * rows. UpdatePenal builds a row and UpdateProp the lines in it.
 */
namespace Crownmere;

/// <summary>The combat values of every unit of a battle, and what each comes to against an equal.</summary>
public sealed class UICombatStatInfo : XUI
{
    /// <summary>Room for who won, above the units, and for the shadow of the last one.</summary>
    const int HeadHeight = 76, Foot = 16;

    /// <summary>Above and below a unit's values.</summary>
    const int Frame = 104;

    bool m_win;
    JsonTree m_ps = JsonTree.Empty;
    /// <summary>
    /// Null when no battle is current or its player is gone; the head then takes the name from the
    /// counts.
    /// </summary>
    PropController? m_aP, m_bP;

    public UICombatStatInfo() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>Shows the units that the counts of the battle hold under "a" and "b".</summary>
    /// <param name="stat">The counts of another battle than the last one.</param>
    public static void Show(bool win, JsonTree? stat = null) =>
        UIMgr.instance.ShowUI("CombatStatInfoUI", JsonTree.Create("win", win, "stat", stat));

    public override void OnStart() => xButton("Playback").SetListener(static _ => UICombatStat.Replay());

    public override void OnShow(XEvent e)
    {
        var battle = GlobalManager.currentBattleState;
        (m_win, m_ps) = (e.ps.GetBool("win"), e.ps.GetSubJsonTree("stat") ?? CombatStatMgr.instance.GetCombatStat());
        (m_aP, m_bP) = (battle?.m_aPlayer.Alive()?.GetPropController(), battle?.m_bPlayer.Alive()?.GetPropController());
        UpdateUI();
    }

    public void UpdateUI()
    {
        UpdataHead();
        UpdatePenal(xWidget<XList>("aPlayer"), m_ps.GetSubJsonTree("a"));
        UpdatePenal(xWidget<XList>("bPlayer"), m_ps.GetSubJsonTree("b"));
        Level(xWidget<XList>("aPlayer"), xWidget<XList>("bPlayer"));
        // The taller list decides: heights of 500 and 620 give 76 + 16 + 620 = 712.
        topFrame!.FitTo(xWidget<ScrollView>("view"),
            HeadHeight + Foot + Math.Max(xWidget<Widget>("aPlayer").Height, xWidget<Widget>("bPlayer").Height));
    }

    /// <summary>A copy of the unit's row.</summary>
    public static JsonTree GetHero(JsonTree info, string heroId) =>
        ConfigManager.GetConfig(info.GetString("type") == "monster" ? "monster" : "hero", heroId)?.Clone() ?? new();

    void UpdataHead() // sic
    {
        Show("a", m_win, NameOf(m_aP, "1"));
        Show("b", !m_win, NameOf(m_bP, "2"));

        void Show(string side, bool isWinner, string? name)
        {
            xWidget<Sprite>(side).SetSpriteName(isWinner ? "image_win" : "image_lose");
            xSubObject(side).FindComponent<Label>().SetText(name);
        }

        // Tries the player's "name", then "lord.name", then the counts under "1" or "2"; an empty
        // text counts as missing and leads on to the next.
        string NameOf(PropController? player, string side) => player?.GetString("name") is { Length: > 0 } name ? name
            : player?.GetString("lord.name") is { Length: > 0 } lord ? lord
            : UICombatStat.NameOf(m_ps, side);
    }

    static void UpdatePenal(XList list, JsonTree? info) // sic
    {
        list.Fill((info ?? JsonTree.Empty).Select(static unit => (JsonTree)unit.Value!), static (row, unit) =>
        {
            var (level, values) = (unit.GetInt("level"), unit.GetTree("n_cp"));
            // GetHero returns a clone, or an empty tree for an unknown id, so level and quality
            // can be written without changing the configuration. A "level_show" above 0 is what
            // the box displays: with level 30 and "level_show" 45 it says 45, while power and
            // rates are still worked out with 30.
            var hero = GetHero(unit, unit.GetString("id"));
            (hero["lv"], hero["quality"]) = (unit.GetInt("level_show") is > 0 and var shown ? shown : level, unit.GetInt("quality"));
            var box = row.GetWidget<XZemViewBox>("vb");
            box.showTip = false;
            box.SetHero(hero);
            row.GetWidget<Label>("power").SetInt(HeroController.GetHeroSword(values, level));
            UpdateProp(row, values, level);
            // Comes after UpdateProp, since the height grows with the lines that were filled in.
            row.GetComponent<Widget>()!.Height = Frame + row.GetWidget<XList>("prop").HeightOfLines();
        });
    }

    /// <summary>Units that face each other stand side by side, however many values either has.</summary>
    static void Level(XList own, XList other)
    {
        // Zip stops at the shorter list, so units with nobody opposite keep their own height.
        // Facing rows of 180 and 240 both become 240, and the layouts must follow to place them by
        // the new heights.
        foreach (var (one, opposite) in own.Zip(other))
            one.Height = opposite.Height = Math.Max(one.Height, opposite.Height);
        own.Layout(false);
        other.Layout(false);
    }

    static void UpdateProp(GameObject xItem, JsonTree n_cp, int hero_lv)
    {
        // Values that aren't meant for show or are too small are left out before sorting, so rows
        // can differ in their number of lines.
        List<string> names = [.. n_cp.GetKeys().Where(name =>
            PropertyFormatMgr.IsShowProp(name, false) && !PropertyFormatMgr.IsValueTooSmall(name, false, n_cp.GetFloat(name)))];
        PropertyFormatMgr.SortPropNameList(names);
        xItem.GetWidget<XList>("prop").Fill(names, (line, name) =>
        {
            var value = n_cp.GetFloat(name);
            var rate = PropertyFormatMgr.GetPropRate(name, value, hero_lv);
            line.GetWidget<Label>("name").SetTextKey(name);
            line.GetWidget<Label>("value").SetText(PropertyFormatMgr.FormatPropValue(name, value, false, false));
            // Without a rate the label is emptied, which avoids a bare pair of brackets.
            line.GetWidget<Label>("add").SetText(rate == "" ? "" : $"({rate})");
        });
    }
}

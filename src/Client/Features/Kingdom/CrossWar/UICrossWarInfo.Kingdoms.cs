/*
 * Draws the war tab from the "crossWarView" in the player's data. ShowWar is the entry: it sets
 * the clocks, then has ShowKingdoms fill the slots and ShowScores compare the two sides. Both take
 * the list of GetCrossWarKingdomList, whose order matters, as index 0 is the player's own kingdom
 * and index 1 the enemy he is compared with. Go uses the same order to turn a slot's button into a
 * journey.
 */
namespace Crownmere;

/// <remarks>The kingdoms that fight, and how they stand.</remarks>
public sealed partial class UICrossWarInfo
{
    /// <summary>
    /// The layout's slots run from k_info_1 to k_info_3, and OnStart gives as many buttons their
    /// listeners.
    /// </summary>
    const int Slots = 3;

    const string EnemyThrone = "wonder_big";

    /// <summary>What the kingdoms are compared by: a number of "pk_stat" and its name.</summary>
    static readonly (string Key, string Name)[] s_scores =
    [
        (EnemyThrone, "crossBattleEnemyCity"), ("wonder_middle", "crossBattleEnemyArena"), ("wonder_temple", "crossBattleEnemyTemple"),
        ("kill", "crossBattleDefeatedSo"),
    ];

    static JsonTree Standing => CrossWarController.GetCrossWarViewData().GetTree("pk_stat");

    void ShowWar()
    {
        Phase.Tell(xSubObject("Total"), "activity_alreadyEnd", ShowWar, CrossWarController.WholeCourse);
        xSubObject("Total").SetActive(CrossWarController.isCrossWarTotalTime());
        Phase.Tell(xSubObject("CrossWarRemain"), "activity_alreadyEnd", static () => CrossWar.RequestCrossWarInfo(),
            CrossWarController.Course("spw_rest_time", "tnw_rest_time", "activity_tips1"));
        ShowKingdoms(CrossWarController.GetCrossWarKingdomList());
        ShowScores(CrossWarController.GetCrossWarKingdomList());
        XListEx.UpdateReward(xWidget<XList>("Prizes"), ConfigManager.GetConfig("cross_war_reward", "1"));
    }

    /// <summary>The player's own kingdom is the first. Who the enemy is shows when the fighting begins.</summary>
    void ShowKingdoms(List<string> kingdoms)
    {
        // Too many kingdoms are logged and the slots stay as they were; the scores are still
        // drawn.
        if (kingdoms.Count > Slots)
        {
            GlobalManager.LogError($"{kingdoms.Count} kingdoms at war");
            return;
        }
        var open = CrossWarController.GetOpenTime();
        var end = CrossWarController.GetEndTime();
        var over = CrossWarController.GetRecoveryEnd();
        var isWar = kingdoms.Count > 0;
        // A third slot appears only during the fighting. With three kingdoms, two slots show
        // before the opening and again from the end on.
        var shown = !isWar || Now < open || Now >= end ? 2 : kingdoms.Count;
        var isNamed = isWar && open <= Now && Now < over;
        // The exact opposite of isNamed, so an enemy's slot has either its name or the "sp_wenhao"
        // mark. Names outlast the fighting by the recovery time.
        var isSecret = !isWar || Now < open || Now >= over;
        xWidget<Sprite>("bg_kingdom").SetSpriteName(shown == Slots ? "image_sanguokaizhan" : "image_liangguokaizhan");
        for (var i = 0; i < Slots; i++)
        {
            var slot = xSubObject($"k_info_{i + 1}");
            var isOwn = i == 0;
            var k = kingdoms.ElementAtOrDefault(i) ?? (i == 0 ? $"{CrossWarController.GetPreKid()}" : "");
            slot.SetActive(i < shown);
            slot.GetWidget<Label>("label_k").SetText(isOwn || isNamed ? "#" + k : "");
            slot.GetElement("sp_wenhao").SetActive(isSecret && !isOwn);
            slot.GetElement("victory").SetActive(Standing.GetInt(k + ".win") == 1);
            // The own slot offers the way home only to a city that is abroad. An enemy's slot is
            // open to a city at home, or to one abroad if that enemy is not Lord.k. With kingdoms
            // 1, 3 and 5, pre_kid 1 and Lord.k 3, slots 1 and 3 have buttons.
            slot.GetElement("btn_enter").SetActive(isWar && open <= Now && Now < end
                && (isOwn ? CrossWar.IsJoinCrossWar() : !CrossWar.IsJoinCrossWar() || k != $"{Lord.k}"));
        }
        xSubObject("Kingdoms").LayRow(gap: shown == Slots ? 4 : 170);
    }

    void ShowScores(List<string> kingdoms)
    {
        var own = $"{CrossWarController.GetPreKid()}";
        var enemy = kingdoms.ElementAtOrDefault(1) ?? "";
        xLabel("CurKingdomScore").SetText($"{Localization.Get("kingdomPoint")}: {ScoreOf(own, "score")}");
        xLabel("EnemyKingdomScore").SetText($"{Localization.Get("kingdomPoint")}: {ScoreOf(enemy, "score")}");
        var (ours, theirs) = (Standing.GetFloat(own + ".score"), Standing.GetFloat(enemy + ".score"));
        // 86400 against 71250 points gives about 0.55. Without any points the bar stands in the
        // middle, which also avoids dividing zero by zero.
        xWidget<Slider>("Share").Value = ours + theirs > 0 ? ours / (ours + theirs) : 0.5f;
        xWidget<XList>("ScoreList").Fill(s_scores, (row, score) =>
        {
            row.GetWidget<Label>("leftLbl").SetText(ScoreOf(own, score.Key));
            row.GetWidget<Label>("desLbl").SetTextKey(score.Name);
            row.GetWidget<Label>("rightLbl").SetText(ScoreOf(enemy, score.Key));
        });
    }

    /// <summary>There is only one throne, so it is held or not.</summary>
    static string ScoreOf(string kingdom, string key) => key == EnemyThrone
        ? Localization.Get(Standing.GetInt($"{kingdom}.{key}") > 0 ? "war_throne_held" : "war_throne_not_held")
        : XUtil.ToFormatString(Standing.GetInt64($"{kingdom}.{key}"), 1);

    /// <summary>Home, from the player's own kingdom, or into an enemy's.</summary>
    static void Go(int slot)
    {
        // Slots count from 1 and the list from 0. The list is read anew at the click, and a slot
        // without a kingdom does nothing.
        if (CrossWarController.GetCrossWarKingdomList().ElementAtOrDefault(slot - 1) is { } k)
            CrossWar.WayTo(int.Parse(k))?.Invoke();
    }
}

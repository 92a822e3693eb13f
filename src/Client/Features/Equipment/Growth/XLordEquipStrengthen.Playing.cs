/*
 * Sends the request to strengthen a piece, then replays the log in the answer. Send starts Play at
 * step 1; each step shows its light, then its result, and calls Play for the next, until the log
 * has no such step and Finish ends the show. Delayed calls carry the number of their show, and
 * EndStrengthEquipFx raises m_show, so calls still waiting do nothing.
 */
namespace Crownmere;

/// <remarks>Shows attempt by attempt what the server has done at once. A tap goes on to the end.</remarks>
public sealed partial class XLordEquipStrengthen
{
    const float StepSeconds = 0.8f, BlessedSeconds = 1.3f;

    bool m_isPlaying;
    int m_lastLv;
    JsonTree m_lastStrengthenData = new();

    /// <summary>Counts the shows, so that an old one doesn't go on in a new one.</summary>
    int m_show;

    protected override void OnDisable()
    {
        // Leaving ends the show without Finish, so no result screen opens; the piece already has
        // its new values by then.
        EndStrengthEquipFx();
        base.OnDisable();
    }

    void Send(int targetLv)
    {
        var piece = m_equip_data;
        // Taken before the request, because the answer overwrites both. Finish compares the old
        // level with the new one, and the old blessings tell whether the first attempt was
        // blessed.
        var (level, blessings) = (piece.eq_lv, piece.eq_bl);
        EquipController.StrengthEquip(piece, targetLv, selectedLuckyStoneId, info =>
        {
            (piece.eq_lv, piece.eq_bl, piece.eq_bt) = (info.GetInt("lv"), info.GetInt("bl"), info.GetInt("bt"));
            GemController.ForgetLoose(piece);
            // The player may have left, or gone on to another piece.
            if (gameObject.Alive()?.Active != true || piece != m_equip_data)
                return;
            (m_lastStrengthenData, m_lastLv) = (info, level);
            // While this is set, UpdateUI returns at once and can't give away the final level, and
            // a tap makes Strengthen call Finish.
            m_isPlaying = true;
            xLabel("btn_oneKey/Label").SetText(Localization.Get("okNow"));
            Play(++m_show, 1, blessings >= EquipController.BlessingsFor(level));
        });
    }

    void Play(int show, int step, bool isBlessed)
    {
        if (show != m_show)
            return;
        if (m_lastStrengthenData.GetSubJsonTree($"up_log.{step}") is not { } attempt)
        {
            Finish();
            return;
        }
        UIMgr.instance.PlaySound(isBlessed ? "sound/lighting_1" : "sound/lighting_2");
        xSubObject("Fx/blessed").SetActive(isBlessed);
        // A plain attempt waits 0.4 s for its result and 0.8 s for the next step, 1.2 s in all; a
        // blessed one takes 1.3 + 0.8 = 2.1 s.
        CallLater(isBlessed ? BlessedSeconds : StepSeconds / 2, () =>
        {
            if (show != m_show)
                return;
            var isWon = attempt.GetInt("r") == 1;
            if (!isWon)
                UIMgr.instance.PlaySound("sound/duanZaoShiBai");
            xSubObject("Fx/blessed").SetActive(false);
            xSubObject("Fx/won").SetActive(isWon);
            xSubObject("Fx/lost").SetActive(!isWon);
            ShowLevel(attempt.GetInt("e"));
            UpdateBlessingNum(attempt.GetInt("bl"), attempt.GetInt("e"));
            CallLater(StepSeconds, () =>
            {
                if (show != m_show)
                    return;
                HideLights();
                // The next attempt is blessed if the blessings left by this one are enough for the
                // level it ended on.
                Play(show, step + 1, attempt.GetInt("bl") >= EquipController.BlessingsFor(attempt.GetInt("e")));
            });
        });
    }

    /// <summary>Shows how it ended.</summary>
    void Finish()
    {
        // Must come before UpdateUI, which does nothing while m_isPlaying is set.
        EndStrengthEquipFx();
        // After an error the chosen lucky stone stays selected for another try; otherwise the
        // choice is cleared.
        if (m_lastStrengthenData.GetInt("error_code") is > 0 and var error)
            UIMgr.instance.ShowMessage(error == 1 ? "no_enough_item" : "equipmentUpDesc1");
        else
            selectedLuckyStoneId = "";
        ZemItemController.FlowAddItem(m_lastStrengthenData.GetSubJsonTreeList("syncItem"));
        if (m_equip_data.eq_lv > m_lastLv)
            UILordEquipStrengthenSuccess.Show(m_equip_data, m_lastLv);
        UpdateUI();
    }

    void EndStrengthEquipFx()
    {
        m_show++;
        m_isPlaying = false;
        HideLights();
        xLabel("btn_oneKey/Label").SetText(Localization.Get("oneKey"));
    }

    void HideLights()
    {
        foreach (var light in new[] { "blessed", "won", "lost" })
            xSubObject("Fx/" + light).SetActive(false);
    }
}

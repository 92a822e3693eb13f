using System.Collections;

namespace Crownmere;

/// <remarks>
/// Notices and questions. Texts are text keys or ready texts. A box answers with a tree whose "btnIndex" is the place of the
/// pressed button, from 1.
/// </remarks>
public sealed partial class UIMgr
{
    const string Box = "MessageBox";

    /// <summary>Texts and sprites of the usual two buttons. Everyone shares these lists, so nobody changes them.</summary>
    public static readonly List<string> S_BtnKeys_CANCLE_OK = ["word_cancel", "word_ok"], // sic
        S_BtnKeys_OK_CANCLE = ["word_ok", "word_cancel"],
        S_BtnImgs_CANCLE_OK = ["btn_lvse", "btn_chengse"], S_BtnImgs_OK_CANCLE = ["btn_lvse", "btn_chengse"];

    /// <summary>Shows a line that goes away by itself.</summary>
    public void ShowMessage(string msg, bool show_icon = false) =>
        ShowUI("AutoHiddenMessageUI", JsonTree.Create("msg", msg, "show_icon", show_icon));

    /// <summary>Asks the player to do something first. The line goes with his next tap.</summary>
    public void ShowRequest(string msg) => ShowUI("AutoHiddenMessageUI", JsonTree.Create("msg", msg, "isRequest", true));

    /// <summary>Lets an announcement run across the screen; null for those that wait already.</summary>
    public void ShowHorseRaceLamp(JsonTree? msg) => ShowUI("HorseRaceLampUI", JsonTree.Create("msg", msg));

    /// <summary>Says that something is locked until a moment of the server's time.</summary>
    public void ShowCrossKLockedMessageBox(string message, int lockedTime) =>
        ShowUI("CrossKLockedMessageBox", JsonTree.Create("msg", message, "lockedTime", lockedTime));

    public void ShowMessageBox(string message, TextAlignment alignment = TextAlignment.Automatic, Pivot pivot = Pivot.Top) =>
        ShowUI(Box, JsonTree.Create("mode", MessageBoxMode.OK, "msg", message, "alignment", alignment, "pivot", pivot));

    public void ShowMessageBox(string message, MessageBoxMode mode, UIEventCallback? cb = null, string tip = "", bool isDarkBg = false,
        TextAlignment alignment = TextAlignment.Automatic, Pivot pivot = Pivot.Top) =>
        ShowUI(Box, JsonTree.Create("mode", mode, "msg", message, "callback", cb, "tip", tip, "is_dark_bg", isDarkBg,
            "alignment", alignment, "pivot", pivot));

    public void ShowMessageBox(string message, MessageBoxMode mode, List<string>? customTexts, UIEventCallback? cb = null,
        TextAlignment alignment = TextAlignment.Automatic, Pivot pivot = Pivot.Top, string tip = "") =>
        ShowUI(Box, JsonTree.Create("mode", mode, "msg", message, "btnTexts", customTexts, "callback", cb,
            "alignment", alignment, "pivot", pivot, "tip", tip));

    public void ShowMessageBox(string message, MessageBoxMode mode, List<string>? customTexts, List<string>? customImgs,
        UIEventCallback? cb = null, string tip = "", TextAlignment alignment = TextAlignment.Automatic, Pivot pivot = Pivot.Top) =>
        ShowUI(Box, JsonTree.Create("mode", mode, "msg", message, "btnTexts", customTexts, "btnImgs", customImgs, "callback", cb,
            "tip", tip, "alignment", alignment, "pivot", pivot));

    /// <summary>A message of two parts.</summary>
    public void ShowMessageBox(string message2, string message3, MessageBoxMode mode, List<string>? customTexts, List<string>? customImgs,
        UIEventCallback? cb = null, string tip = "", TextAlignment alignment = TextAlignment.Automatic, Pivot pivot = Pivot.Top) =>
        ShowUI(Box, JsonTree.Create("mode", mode, "msg2", message2, "msg3", message3, "btnTexts", customTexts, "btnImgs", customImgs,
            "callback", cb, "tip", tip, "alignment", alignment, "pivot", pivot));

    public void ShowMessageBox(string message, MessageBoxMode mode, List<string>? customTexts, bool isDarkBg, UIEventCallback? cb = null,
        TextAlignment alignment = TextAlignment.Automatic, Pivot pivot = Pivot.Top, string tip = "") =>
        ShowUI(Box, JsonTree.Create("mode", mode, "msg", message, "btnTexts", customTexts, "callback", cb,
            "alignment", alignment, "pivot", pivot, "tip", tip, "is_dark_bg", isDarkBg));

    public void ShowOKMessageBox(string msg, Action? ok_cb = null) => ShowMessageBox(msg, MessageBoxMode.OK, Choose(ok_cb, null));

    public void ShowOKCancelMessageBox(string msg, Action? ok_cb = null, Action? cancel_cb = null, string tip = "") =>
        ShowMessageBox(msg, MessageBoxMode.OK_CANCEL, Choose(ok_cb, cancel_cb), tip);

    public void ShowOKCancelCloseMessageBox(string msg, Action? ok_cb = null, Action? cancel_cb = null, string tip = "") =>
        ShowMessageBox(msg, MessageBoxMode.OK_CANCLE_CLOSE, Choose(ok_cb, cancel_cb), tip);

    public void ShowCloseCustomMessageBox(string msg, Action? ok_cb = null, Action? cancel_cb = null, string tip = "",
        List<string>? customTexts = null, List<string>? customImgs = null) =>
        ShowMessageBox(msg, MessageBoxMode.OK_CANCLE_CLOSE_CUSTOM, customTexts, customImgs, Choose(ok_cb, cancel_cb), tip);

    public void ShowOKCancleCustomMessageBox(string msg, Action? ok_cb = null, Action? cancel_cb = null, string tip = "", // sic
        List<string>? customTexts = null, List<string>? customImgs = null) =>
        ShowMessageBox(msg, MessageBoxMode.OK_CANCLE_CUSTOM, customTexts, customImgs, Choose(ok_cb, cancel_cb), tip);

    /// <summary>A question with a check box on request; the answer says in "check_box" whether it is ticked.</summary>
    public void ShowOKCancelMessageBox3(string msg, UIEventCallback? ok_cb, UIEventCallback? cancel_cb, string tip = "",
        bool isDarkBg = false, List<string>? customTexts = null, List<string>? customImgs = null, bool check_box = false,
        bool default_check_box = false, string check_box_desc = "", Pivot pivot = Pivot.Top)
    {
        UIEventCallback answer = ps => (ps.GetInt("btnIndex") == 1 ? ok_cb : cancel_cb)?.Invoke(ps);
        ShowUI("MessageBox3UI", JsonTree.Create("mode", MessageBoxMode.OK_CANCLE_CUSTOM, "msg", msg, "callback", answer, "tip", tip,
            "is_dark_bg", isDarkBg, "btnTexts", customTexts, "btnImgs", customImgs, "check_box", check_box,
            "default_check_box", default_check_box, "check_box_desc", check_box_desc, "pivot", pivot));
    }

    /// <summary>A question with a check box on request and the caller's buttons, which all answer to one callback.</summary>
    public void ShowOKCancelMessageBox3(string msg, UIEventCallback? ok_cb, string tip = "", bool isDarkBg = false,
        List<string>? customTexts = null, List<string>? customImgs = null, bool check_box = false, bool default_check_box = false,
        string check_box_desc = "") =>
        ShowUI("MessageBox3UI", JsonTree.Create("mode", MessageBoxMode.CUSTOM_CLOSE, "msg", msg, "callback", ok_cb, "tip", tip,
            "is_dark_bg", isDarkBg, "btnTexts", customTexts, "btnImgs", customImgs, "check_box", check_box,
            "default_check_box", default_check_box, "check_box_desc", check_box_desc));

    /// <summary>Asks before something is done; the player can spare himself the question for the rest of the day.</summary>
    /// <param name="silenced">The preference that remembers that.</param>
    public void AskDaily(string silenced, string question, Action then) => AskDaily(silenced, answer =>
        ShowOKCancelMessageBox3(question, answer, null, "word_prompt", customTexts: S_BtnKeys_OK_CANCLE, check_box: true,
            pivot: Pivot.Center), then);

    /// <summary>Asks in a window of its own before something is done; the player can spare himself that for the rest of the day.</summary>
    /// <param name="silenced">Empty for a question that is asked each time.</param>
    /// <param name="ask">Opens the window, which answers when the player agrees, and says whether its check box is ticked.</param>
    public void AskDaily(string silenced, Action<UIEventCallback> ask, Action then)
    {
        if (silenced != "" && PlayerPrefsManager.GetInt(silenced, 0) != 0)
        {
            then();
            return;
        }
        var agreed = Agreement.AfterQuestion(then);
        ask(answer =>
        {
            if (silenced != "" && (answer.GetBool("checkbox_value") || answer.GetBool("check_box")))
                PlayerPrefsManager.SetInt(silenced, 1, ZemShopController.DIAMOND_NOT_TIP_TIME);
            agreed();
        });
    }

    /// <summary>Steps that end with the answer "ok" when the player has read the message.</summary>
    public IEnumerator ShowOKMessageBoxAsync(string msg, string tip = "") =>
        Ask(cb => ShowMessageBox(msg, MessageBoxMode.OK, cb, tip), static _ => "ok");

    /// <summary>Steps that end with the answer "ok" or "cancel".</summary>
    public IEnumerator ShowOKCancelMessageBoxAsync(string msg) =>
        Ask(cb => ShowMessageBox(msg, MessageBoxMode.OK_CANCEL, cb), static ps => ps.GetInt("btnIndex") == 1 ? "ok" : "cancel");

    /// <summary>Steps that end with the way to log in that the player chose.</summary>
    public IEnumerator ShowLoginPlatformAsync()
    {
        var platform = "";
        UISelectLoginPlatform.Show(e => platform = e.ps.GetString("login_platform"));
        while (platform == "")
            yield return null;
        yield return platform;
    }

    static UIEventCallback Choose(Action? ok, Action? cancel)
    {
        var agreed = Agreement.AfterQuestion(() => ok?.Invoke());
        return ps => (ps.GetInt("btnIndex") == 1 ? agreed : cancel)?.Invoke();
    }

    /// <summary>
    /// Opens a box and waits. When another box took its place and has closed, it asks again, or the routine would never end.
    /// </summary>
    IEnumerator Ask(Action<UIEventCallback> open, Func<JsonTree, string> read)
    {
        var answer = "";
        open(ps => answer = read(ps));
        var canOpen = IsUIActive(Box);
        while (answer == "")
        {
            yield return null;
            if (answer == "" && canOpen && !IsUIActive(Box))
                open(ps => answer = read(ps));
        }
        yield return answer;
    }
}

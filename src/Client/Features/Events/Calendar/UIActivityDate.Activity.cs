/*
 * Draws one event of the calendar and answers clicks on it. The constructor sets up the button,
 * the bars of its rounds and the dot; ShowToday may later add a second button, which shares the
 * click handler and the dot. Both buttons read the same m_data, so after a change to its "redTip"
 * CheckPoint must run to bring them in line. OnClick settles the dot first, and only then decides
 * between a message and the event's screen.
 */
namespace Crownmere;

/// <remarks>An event: its button and its times in the next two weeks, and while it goes on a second button among those of today.</remarks>
public sealed partial class UIActivityDate
{
    sealed class Activity
    {
        readonly UIActivityDate m_xui;
        readonly JsonTree m_data;
        readonly GameObject m_button, m_times;
        /// <summary>
        /// Null until ShowToday is called; CheckPoint passes over it while it is null or no longer
        /// alive.
        /// </summary>
        GameObject? m_today;

        public Activity(UIActivityDate xui, JsonTree data, GameObject button, GameObject times)
        {
            (m_xui, m_data, m_button, m_times) = (xui, data, button, times);
            SetButton(button);
            ShowTimes();
            CheckPoint();
        }

        public string Key => m_data.GetString("key");

        public GameObject Icon => m_button.GetElement("Icon");

        public bool IsOn => UIActivityDate.IsOn(m_data) && ActivityController.CheckUnlock(m_data, out _);

        public void ShowToday(GameObject button)
        {
            m_today = button;
            SetButton(button);
            var left = ActivityTimeLine.SecondsLeft(m_data);
            button.GetElement("left").SetActive(left > 0);
            // With 0 seconds left there is no clock and no countdown, so cb is not called for this
            // button.
            if (left > 0)
                button.GetWidget<XCountdown>("time").StartCountdown(left, XCountdown.GetShortMode(left), m_xui.cb);
            CheckPoint();
        }

        void SetButton(GameObject button)
        {
            button.Name = "btn_" + Key;
            button.GetWidget<Button>("Icon").SetButtonSpriteName(EventKeys.IconOf(Key));
            button.GetWidget<Button>("Icon").SetListener(_ => OnClick());
            button.GetWidget<Label>("Label").SetText(NameOf(Key));
        }

        static string NameOf(string key)
        {
            // The festival is named after the id of its current theme, and by a general text when
            // there is no text for that id.
            if (key == "FESTIVAL_ACTIVITY")
                return Localization.Get(LocalizationMgr.Exists("word_" + Player.GetString("easterActivityView.times.id"))
                    ? "word_" + Player.GetString("easterActivityView.times.id") : "wold_Limited_time");
            if (key == "EXPEDITION" && GlobalManager.SELF_IN_ANCIENT)
                return Localization.Get("battlefield_expedition");
            // Falls back to "word_" and the key both when the table has no row and when the row
            // yields an empty name.
            return Localization.Get(ConfigManager.GetConfig("f_funtion_unlock_h5", key) is { } row
                && UIFunctionButton.NameOf(key, row) is { Length: > 0 } name ? name : "word_" + key);
        }

        void ShowTimes()
        {
            var isOpen = ActivityController.CheckUnlock(m_data, out var tip);
            // An event that is always on stands in for its own single round. ActivityTimeLine
            // recognises this by comparing the two, so m_data itself must be passed.
            var times = ActivityController.IsPermanent(m_data) ? [m_data] : m_data.GetSubJsonTreeList("activityTime");
            m_times.GetWidget<XList>("bars").Fill(times, (at, time) => new ActivityTimeLine(at, m_xui.cb).Show(m_data, time, isOpen, tip));
        }

        /// <summary>An event has a dot here whenever its own button on the main screen has one.</summary>
        public void CheckPoint()
        {
            // One of the three marks is enough, but a locked event shows no dot whatever they say.
            var isMarked = ActivityController.CheckUnlock(m_data, out _)
                && (m_data.GetInt("redTip") == 1 || Guide.IsNeedHandle(ActivityController.Node + Key) || UIMain.IsShowRedPoint(Key));
            m_button.GetElement("point").SetActive(isMarked);
            m_today.Alive()?.GetElement("point").SetActive(isMarked);
        }

        void OnClick()
        {
            var first = ActivityController.FirstTime(m_data);
            if (m_data.GetInt("redTip") == 1 && ActivityController.GetActivityCalendarData(Key, out var id) is not null)
                Calendar.UpdateCalendarRedTips(id, first.GetInt("startTime"), Key, m_xui.WhileOpen(_ =>
                {
                    // Cleared only in the callback, so until then a dot owed to "redTip" stays. It
                    // must be 0 before CheckPoint reads it.
                    m_data["redTip"] = 0;
                    CheckPoint();
                }));
            // Also done for an event that is locked or has not started, as the tests come later.
            ActivityController.MarkVisit(Key);
            CheckPoint();

            // EXPEDITION and daily activities pass this test while the lock is only a matter of
            // time, so that EventKeys.Open can show the wait. A daily activity whose first round
            // has status 0 is still stopped by the next test.
            if (!ActivityController.CheckUnlock(m_data, out var tip)
                && !(EventKeys.TellsOfLock(Key) && Now < ActivityController.LockedUntil(m_data)))
            {
                UIMgr.instance.ShowMessage(tip);
            }
            else if (!ActivityController.IsPermanent(m_data) && first.GetInt("status") == 0 && !EventKeys.OpensEarly(Key))
            {
                UIMgr.instance.ShowMessage("activity_notStart");
                RecenterTimeLine();
            }
            else
            {
                EventKeys.Open(Key, m_data);
            }
        }

        /// <summary>Brings the event's next time into sight.</summary>
        void RecenterTimeLine()
        {
            var view = m_xui.View("DateG/panel");
            // A bar's container lies 100 to the right for each day before it. For a round three
            // days ahead its X is 300, so the view slides to m_start.X - 300, while its other
            // coordinates stay as they are.
            SpringMove.Begin(view.gameObject,
                view.gameObject.LocalPosition with { X = m_xui.m_start.X - m_times.GetElement("Container").LocalPosition.X }, 8);
        }
    }
}

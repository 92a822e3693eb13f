/*
 * Base of the screens on which children are trained, named and knighted. OnStart wires the buttons
 * and asks for a refresh when the list of children changes; Refresh then lets the subclass fill
 * childsList, reports gains and sets a timer for the next training. ShowChoice finds the chosen
 * child again by its id and calls UpdateSelected, for which the Show methods here fill the parts
 * of the page. Requests use selectId while speech and knighting look up selectIndex, so a subclass
 * must keep the two on the same child.
 */
namespace Crownmere;

/// <summary>Children in a strip, and one of them large, with all that lets him learn.</summary>
public abstract class ChildScreen : XUI
{
    const float FirstWord = 2;

    /// <summary>The children in the order of the strip.</summary>
    protected List<JsonTree> childsList = [];

    (Vector3 Place, int Height)? m_room;

    /// <summary>
    /// A position in childsList. It can point at nobody when the list is empty, so it is read with
    /// ElementAtOrDefault.
    /// </summary>
    protected int selectIndex;
    /// <summary>
    /// The id that the requests send. This class just reads it; the subclass sets it when the
    /// choice changes.
    /// </summary>
    protected string selectId = "";

    /// <summary>Who stays chosen when the list changes.</summary>
    protected string lastOffspringId = "";

    protected LoverStage Stage => xWidget<LoverStage>("childSp");

    protected UICenterXListExtend Strip => xWidget<UICenterXListExtend>("Scroll View");

    /// <summary>Whom a training for all reaches.</summary>
    protected abstract int TrainingKind { get; }

    protected abstract string Rules { get; }

    public override void OnStart()
    {
        // The listeners read selectId at the click, so they needn't be set again when another
        // child is chosen.
        xButton("DetailBtn").SetListener(_ => UIRule.Show(0, Rules, "word_ruleDescription"));
        xButton("ChangeNameBtn").SetListener(_ => UIResetLordGenius.Show("CHILD_CN1", "ChildName", Rename, 1));
        xButton("OnceBtn").SetListener(_ =>
        {
            Lovers.RequestCulture(selectId);
            PlaySound();
        });
        xButton("AllBtn").SetListener(_ => Lovers.RequestCultureAll(TrainingKind));
        // The most that can be used is worked out for the chosen child at the click, and the
        // number the player settles on comes back as "num".
        xButton("RestoreBtn").SetListener(_ => UIUseLoverItem.Show(LoverController.TRAIN_ITEM, Lovers.MaxUseTrainNum(selectId),
            count => Lovers.RequestRestore(selectId, count.GetInt("num"))));
        xButton("AllRestoreBtn").SetListener(_ => RestoreAll());
        xButton("KinghtBtn").SetListener(_ => MakeKnight());
        xSubObject("clickRect").SetListener(_ => PlaySound());
        RefreshOn("ladyInfo.OffspringList");
    }

    /// <summary>
    /// Forgets the last choice, so each showing begins with the first child in the strip.
    /// </summary>
    public override void OnShow(XEvent e)
    {
        (selectIndex, lastOffspringId) = (0, "");
        Stage.Hush();
    }

    public override void OnClose(XEvent e) => Stage.Hush();

    /// <summary>Who can't learn now stands behind those who can.</summary>
    protected static List<JsonTree> Sort(List<JsonTree> children) => [.. children.OrderBy(static child =>
        !LoverController.HasLearnedAll(child) && Trainings(child) > 0 ? 0 : 1)];

    /// <summary>
    /// How many trainings are left. Sort, the dot on the button and the timer all go by this
    /// number.
    /// </summary>
    protected static int Trainings(JsonTree child) => Lovers.GetChildTrainTimes(child.GetString("OffspringId"));

    /// <summary>
    /// The list must come first, since the two other steps read childsList.
    /// </summary>
    protected sealed override void Refresh()
    {
        UpdateList();
        PlayLvUp();
        // The timer is set for the child whose training returns soonest: with 600 and 90 left it
        // ends at Now + 90. It calls Refresh, which sets the next one. Children who have learned
        // all or have MaxAutoTrain trainings don't count, and if none remains the time is 0.
        AwaitTraining();
    }

    /// <summary>
    /// Has to leave childsList filled, as the rest of Refresh works on it.
    /// </summary>
    protected abstract void UpdateList();

    /// <summary>
    /// Called at the end of ShowChoice, when selectIndex is settled; the list may be empty.
    /// </summary>
    protected abstract void UpdateSelected();

    /// <summary>What happens when the new knight has been cheered.</summary>
    protected abstract void ChildKngiht(JsonTree child); // sic

    /// <summary>
    /// Those for whom RestoreAll asks one item each.
    /// </summary>
    protected abstract List<JsonTree> Tired();

    /// <summary>Greets the player, and a little later lets the chosen child say something.</summary>
    protected void Greet(string sound)
    {
        Stage.Speak(sound);
        CallLater(FirstWord, () =>
        {
            // The screen may have been closed during the wait.
            if (IsActive())
                PlaySound();
        });
    }

    /// <summary>Finds whom the player had chosen, and shows him.</summary>
    protected void ShowChoice(Action<string> onClick)
    {
        Strip.Init(onClick, UICenterXListExtend.Alignment.Left, UICenterXListExtend.ToggleType.Imprint);
        // Sorting can move a child, say from place 3 to place 1, so the id decides and not the old
        // index. If the id is gone, FindIndex gives -1 and the index stays as it was.
        if (lastOffspringId != "" && childsList.FindIndex(child => child.GetString("OffspringId") == lastOffspringId) is >= 0 and var index)
            selectIndex = index;
        Strip.UpdateSelectTab($"{selectIndex}");
        Strip.CenterTo($"{selectIndex}", true);
        UpdateSelected();
    }

    /// <summary>The younger, the smaller.</summary>
    protected void ShowFigure(JsonTree child)
    {
        // The figure is read from the stage after this call, so it must come first.
        Stage.Show(LoverController.FigureOfChild(child));
        var figure = Stage.Figure;
        // Place and height are kept from the first time; measuring again would shrink a figure
        // that is already small. With a height of 400 and "tall" 0.75, less is 100: the figure
        // gets 300 and moves down by 50, so that its feet stay where they were if its place is its
        // middle. Without "tall" nothing changes.
        var (place, height) = m_room ??= (figure.gameObject.LocalPosition, figure.Height);
        var less = height - (int)(height * LoverController.StageOf(child).GetFloat("tall", 1));
        figure.Height = height - less;
        figure.gameObject.LocalPosition = place with { Y = place.Y - less / 2f };
    }

    /// <summary>
    /// The sign of the gender is set at any place, the name just at "nameSp". It is escaped so that
    /// a name can't act as markup.
    /// </summary>
    protected void ShowName(JsonTree child, string at)
    {
        xWidget<Sprite>(at + "/Gender").SetSpriteName(child.GetInt("Gender") == 1 ? "icon_nanfuhao" : "icon_nvfuhao");
        if (at == "nameSp")
            xLabel(at + "/Label").SetText(Markup.Escape(child.GetString("OffspringName")));
    }

    /// <summary>The mother, the level, the age or title, and the skill.</summary>
    protected static string Describe(JsonTree child, string stage) => string.Join('\n',
        Line("child_8", Lovers.NameOf(child.GetString("MumId"))),
        BuildingStars.Level(child.GetInt("Level")),
        Line(stage, Localization.Get(child.GetString("OffspringType"))), LoverController.GetChildSKillString(child));

    protected static string Line(string key, string value) => $"{Localization.Get(key)}: {value.Trim()}";

    /// <summary>The bar of experience, and when the next training comes.</summary>
    protected void ShowTraining(JsonTree child)
    {
        // The countdown below asks for selectId, so the child given here must be the chosen one.
        var (left, need) = (Trainings(child), LoverController.StageOf(child).GetInt("train_up"));
        xLabel("OnceBtn/point/Label").SetInt(left);
        xSubObject("OnceBtn/point").SetActive(left > 0);
        // The cast keeps the fraction: 30 of 120 gives 0.25, where whole numbers would give 0. A
        // stage that needs nothing leaves the bar empty.
        xWidget<Slider>("progress").Value = need > 0 ? child.GetInt("Exp") / (float)need : 0;
        xLabel("progress/Label").SetText(XUtil.OutOf(child.GetInt("Exp"), need));
        // The clock runs just while no training is left, and an earlier one has to be stopped when
        // there are some again.
        if (left == 0)
            xWidget<XCountdown>("RestoreBtn/Label").StartCountdown(Lovers.TrainRecoverRemainning(selectId), XCountdown.MODE.H_M_S, null);
        else
            xWidget<XCountdown>("RestoreBtn/Label").StopCountDown();
        xSubObject("trainings").LayRow(gap: 10);
    }

    /// <summary>The chosen child says what is on his mind.</summary>
    protected void PlaySound()
    {
        if (childsList.ElementAtOrDefault(selectIndex) is { } child)
            Stage.Say(LoverController.StageOf(child).GetString("normal_talk.0.key"),
                LoverController.StageOf(child).GetString("normal_sound.0.key"));
    }

    protected void Rename() => ChildName.Ask(selectId);

    /// <summary>Trainings come back while the player looks on.</summary>
    void AwaitTraining() => TimerMgr.instance.SetEndTimeTimer(this, uiName + " training", childsList
        .Where(static child => !LoverController.HasLearnedAll(child) && Trainings(child) < Lovers.MaxAutoTrain)
        .Select(static child => Now + Lovers.TrainRecoverRemainning(child.GetString("OffspringId"))).DefaultIfEmpty().Min(), Refresh);

    /// <summary>Says what those have gained whom the last answer has brought on.</summary>
    void PlayLvUp()
    {
        foreach (var child in childsList.Where(static child => child.GetInt("uplv") > 0))
        {
            // The gain is the skill's share per level times the levels gained: 0.02 and 3 levels
            // hand 6 to Percent. A child without a skill gets no message.
            if (LoverController.GetChildSkill(child) is { } skill)
                UIMgr.instance.ShowMessage($"{Localization.Get(skill.GetString("skill_name"))} +"
                    + LoverController.Percent(skill.GetFloat("point_add") * child.GetInt("uplv") * 100));
            // Cleared with or without a message, or the next Refresh would announce the same gain
            // again.
            child["uplv"] = 0;
        }
    }

    void MakeKnight()
    {
        if (childsList.ElementAtOrDefault(selectIndex) is not { } child)
            return;
        // The id is kept before the item window opens, so the request goes to this child even if
        // the choice changes meanwhile.
        var (id, seals) = (selectId, LoverController.StageOf(child).GetInt("need_seal"));
        // A stage that needs no seal skips the window.
        if (seals < 1)
            Lovers.requestKnighted(id, ChildKngiht);
        else
            UIUseItem.Show(LoverController.SEAL_ITEM, seals, _ => Lovers.requestKnighted(id, ChildKngiht));
    }

    void RestoreAll()
    {
        // The request takes the ids as a JSON array in text, such as ["a","b"] for two children.
        // Count and ids come from the same list, so the price fits those who are restored.
        var tired = Tired().ConvertAll(static child => $"\"{child.GetString("OffspringId")}\"");
        UIUseItem.Show(LoverController.TRAIN_ITEM, tired.Count, _ => Lovers.RequestRestoreAll($"[{string.Join(',', tired)}]"));
    }
}

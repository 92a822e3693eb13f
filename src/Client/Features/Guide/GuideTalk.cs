namespace Crownmere;

/// <summary>What the dialogues of the guide share: one speaker after the other says his line, and a tap goes on.</summary>
public abstract class GuideTalk : XUI
{
    /// <summary>The thing that is talked about can be seen.</summary>
    internal const float Shade = 0.45f;

    /// <summary>Just below the mask, so that no screen that comes late hides what has to be tapped.</summary>
    const int Depth = UIMgr.FRONT_DEPTH - 2;

    /// <summary>What is in the ids of creatures.</summary>
    const string Creature = "CH";

    GuideObj m_guide = null!;
    int m_index;

    protected GuideTalk() => (m_modal, m_uiType, m_autoBringFront) = (MODAL_TYPE.MODAL_WITH_DARK, UI_TYPE.TOP, false);

    public override void OnStart() => xSubObject("ui").SetListener(_ => OnClickScreen());

    public override void OnShow(XEvent e)
    {
        UIMgr.SetDepth(gameObject, Depth);
        xWidget<Widget>(XScreenModalShade.screenModalShadeName).Alpha = Shade;
        (m_guide, m_index) = ((GuideObj)e.ps["guide"]!, 0);
        ShowNextTalk();
    }

    public override void OnClickScreen()
    {
        m_index++;
        ShowNextTalk();
    }

    /// <summary>Whoever closes the dialogue has heard it, or it would come again and again.</summary>
    public override void OnEscape() => OnClickScreen();

    /// <summary>Shows a line on the side where its speaker stands.</summary>
    protected abstract GameObject Side(JsonTree talk);

    /// <summary>How a speaker stands there; "" for one of whom only a portrait shows.</summary>
    protected virtual string FigureOf(string who) => who == "self" ? MainActorController.lordResPath : "";

    /// <summary>The step is done after the last line. The screen is free again then, as the next step may talk too.</summary>
    void ShowNextTalk()
    {
        if (m_guide.talks.ElementAtOrDefault(m_index) is not { } talk)
        {
            CloseUI();
            GuideManager.instance.CompleteGuideStep(m_guide, true);
            return;
        }
        var (side, who) = (Side(talk), talk.GetString("id"));
        side.GetWidget<Label>("name").SetText(who == "self"
            ? Markup.Escape(Lord.name)
            : Localization.Get((who.Contains(Creature) ? "creeps_name_" : "hero_name_") + talk.GetString("name", who)));
        side.GetWidget<Label>("content").SetTextKey(talk.GetString("content"));
        ShowFigure(side, FigureOf(who));
        side.GetWidget<Sprite>("heroIcon").SetSpriteName(who == "self" ? Lord.lordAvatar
            : ConfigManager.GetConfig("hero", who)?.GetString("icon") ?? "portrait_" + who);
    }

    /// <summary>Somebody who stands there himself needs no portrait.</summary>
    void ShowFigure(GameObject side, string figure)
    {
        side.GetElement("heroIcon").SetActive(figure == "");
        side.GetElement("heroModel").SetActive(figure != "");
        if (figure != "")
            side.GetWidget<XModelPreviewer>("heroModel").PreviewModel(figure, 1);
    }
}

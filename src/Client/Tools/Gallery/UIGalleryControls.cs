/*
 * Wires buttons to message boxes, a slider, sounds and the music switch. OnStart sets the
 * listeners once, while OnShow and OnClose keep the switch and the background music in step with
 * the rest of the game.
 */
namespace Crownmere;

/// <summary>Lets the controls do something: questions, numbers, sounds and the music.</summary>
public sealed class UIGalleryControls : XUI
{
    /// <summary>
    /// The part of the slider's value that one click adds or takes away.
    /// </summary>
    const float Share = 0.1f;

    public override void OnStart()
    {
        xWidget<UIToggleEx>("tabs").SetTab("tab1", false);
        xButton("Upgrade").SetListener(_ => UIMgr.instance.ShowOKMessageBox("The barracks are under way."));
        // Agreeing only shows a message; no diamonds are spent and nothing is built.
        xButton("Finish").SetListener(_ => UIMgr.instance.ShowOKCancelMessageBox(
            $"Finish the barracks now for {Tints.Strong}420 diamonds[-]?",
            () => UIMgr.instance.ShowMessage("The barracks are ready.")));
        var slider = xWidget<Slider>("slider");
        xButton("less").SetListener(_ => slider.Value -= Share);
        xButton("more").SetListener(_ => slider.Value += Share);

        // Each of these is named after the sound it makes.
        foreach (var button in xSubObject("sounds").GetComponentsInChildren<Button>())
            button.SetListener(static _ => { }, button.gameObject.Name);
        xWidget<Switch>("music").SetListener(PlayMusic);
    }

    /// <summary>
    /// The music may have changed since the last showing, so the switch is set from what is playing
    /// now.
    /// </summary>
    public override void OnShow(XEvent e) => xWidget<Switch>("music").IsOn = GlobalManager.IsPlayingBackground();

    /// <summary>
    /// Turns the music on again however the switch stands, so that silence chosen here does not
    /// outlast the screen.
    /// </summary>
    public override void OnClose(XEvent e) => PlayMusic(true);

    static void PlayMusic(bool on)
    {
        if (on)
            GlobalManager.ResumeBackGroundMusic();
        else
            GlobalManager.StopBackGroundMusic();
    }
}

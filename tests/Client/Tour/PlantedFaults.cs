/*
 * Gives tests a screen with known faults: OnStart looks up elements by name and attaches to each
 * the misbehaviour that belongs to it, with "good" as the harmless counterpart. Which faults a
 * screen has depends on the elements it is built with.
 */
namespace Crownmere.Tests;

/// <summary>A made-up screen whose buttons do by their names what no button should do.</summary>
public sealed class PlantedFaults : XUI
{
    public override void OnStart()
    {
        m_clickThrough = Elements.Find(gameObject, "open") is not null;
        Optional<Button>("good").SetListener(static _ => { });
        Optional<Button>("throws").SetListener(static _ => throw new InvalidOperationException("on purpose"));
        Optional<Button>("asks").SetListener(static _ => GlobalManager.requestMgr.Request("NoAction.none"));
        // Throws from a later call, when the tap itself has long returned without an error.
        Optional<Button>("late").SetListener(_ =>
            UIMgr.instance.CallLater(1, static () => throw new InvalidOperationException("too late")));
        // Without the sign of waiting nobody knows that it has done its work.
        Optional<Button>("hasty").SetListener(static _ => GlobalManager.requestMgr.Request("LordAction.addLordStamina",
            JsonTree.Create("item_id", "PW1", "item_num", 1), showLoading: false));
        Optional<Button>("sells").SetListener(static _ => UICheckout.Show("crownmere.pack.102", static _ => { }));
        // Puts itself back on whenever it is switched, so it can't be turned off.
        Optional<Switch>("stuck")?.SetListener(_ => xWidget<Switch>("stuck").IsOn = true);
        if (Elements.Find(gameObject, "foreign") is not null && LocalizationMgr.language != LocalizationMgr.DEFAULT_LANGUAGE)
            UIMgr.instance.CallLater(0.1f, static () => throw new InvalidOperationException("not in English"));
        Optional<XModelPreviewer>("figure")?.PreviewModel("goalkeeper", 1);
        Optional<XList>("rows").Fill([1], static (row, _) => row.GetWidget<Label>("absent").SetText(""));
        if (Optional<UIToggleEx>("tabs") is not { } tabs)
            return;
        // Remembers the tab last filled, so that choosing the same one again doesn't refill the
        // list. Tab "a" writes "9 coins"; for any other the row's label keeps whatever it held.
        var shown = "";
        tabs.SetListener(() =>
        {
            var chosen = tabs.currentTab!.gameObject.Name;
            // The second tab forgets to write its price.
            if (chosen != shown)
                xWidget<XList>("prices").Fill([shown = chosen], static (row, tab) =>
                {
                    if (tab == "a")
                        row.GetWidget<Label>("price").SetText("9 coins");
                });
        });
        // Comes after SetListener, so the listener is in place when the first tab is set.
        tabs.SetTab("a", true);
    }
}

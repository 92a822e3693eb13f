/*
 * Taps tabs or sets them by code, then checks who was told, which tab looks chosen and where the
 * content scrolls. The constructor opens a screen of four tabs without choosing one and sets a
 * listener that writes the last and the current name into m_told. Tests compare that record with
 * Chosen, which goes by the tabs' select pictures. Two tests open further screens of their own,
 * for a page that scrolls beneath its tabs and for a strip that itself scrolls.
 */
namespace Crownmere.Tests;

/// <summary>Tabs: what a tap or the screen chooses, who is told, and how the chosen one looks.</summary>
public sealed class TabTests : ScreenTest
{
    readonly GameObject m_screen;
    readonly UIToggleEx m_tabs;
    readonly List<string> m_told = [];

    public TabTests()
    {
        Layouts.Add("TabsUI", """
            <screen name="TabsUI" class="XUI">
              <tabs name="tabs" width="600">
                <tab name="tab1" text="word_ok"/><tab name="tab2" text="word_ok"/>
                <tab name="tab3" text="word_ok"/><tab name="tab4" text="word_ok"/>
              </tabs>
            </screen>
            """);
        Step();
        Assert.Empty(Errors);
        m_screen = Open("TabsUI");
        m_tabs = m_screen.GetWidget<UIToggleEx>("tabs");
        m_tabs.SetListener(() => m_told.Add($"{m_tabs.lastTabName}>{m_tabs.currentTab!.gameObject.Name}"));
    }

    [Fact]
    public void Taps_and_the_screen_choose_tabs()
    {
        Assert.True(m_tabs.SetTab("tab1", true));
        Tap(m_screen, "tab3");
        Tap(m_screen, "tab3");
        m_tabs.SetClickState("tab2");
        Assert.True(m_tabs.SetTab("tab4", false));

        // The second argument of SetTab decides whether the listener is told, and SetClickState
        // doesn't tell it. A tap on the tab already chosen is told again.
        Assert.Equal([">tab1", "tab1>tab3", "tab3>tab3"], m_told);
        // Quiet changes still count as the last tab: tab2 was set without a word to the listener.
        Assert.Equal("tab2", m_tabs.lastTabName);
        Assert.Equal(["tab4"], Chosen());
    }

    [Fact]
    public void An_unknown_tab_is_reported_and_leaves_none_chosen()
    {
        m_tabs.SetTab("tab2", true);

        Assert.False(m_tabs.SetTab("tab9", true));

        Expect("can not find the tab, tab name:tab9");
        // The listener is told of the failed choice as well. It reads currentTab without a check,
        // so that must still refer to a tab at this point.
        Assert.Equal(2, m_told.Count);
        Assert.Empty(Chosen());
    }

    [Fact]
    public void Shown_tabs_share_the_width()
    {
        Elements.Find(m_screen, "tab2")!.SetActive(false);
        m_tabs.SetTab("tab1", false);
        Step();

        // Three shown tabs have two gaps of 4 between them: (600 - 8) / 3 = 197 in whole numbers.
        Assert.All(m_tabs.gameObject.Children, tab => Assert.Equal((600 - 2 * 4) / 3, tab.GetComponent<Widget>()!.Width));
        Assert.Equal((600 - 2 * 4) / 3, m_screen.GetWidget<Sprite>("tab1/select").Width);
    }

    [Fact]
    public void A_disabled_tab_takes_no_taps_and_keeps_its_look()
    {
        m_tabs.SetTabEnable("tab2", false);
        // Choosing another tab sets the looks of the tabs anew, and this must not enable tab2
        // again.
        m_tabs.SetTab("tab1", false);

        Assert.Equal(ButtonState.Disabled, m_screen.GetWidget<Button>("tab2").State);
        Assert.NotEqual("tab2", Touches.Under(Desktop.ToWindow(Elements.Find(m_screen, "tab2")!.Position))?.Name);
    }

    [Fact]
    public void A_tapped_tab_begins_at_its_top_though_its_rows_come_later_and_news_leave_it_where_it_is()
    {
        Layouts.Add("PagesUI", """
            <screen name="PagesUI" class="XUI">
              <templates><box name="row" size="200 50"/></templates>
              <tabs name="tabs" width="600"><tab name="tab1" text="word_ok"/><tab name="tab2" text="word_ok"/></tabs>
              <scroll name="view" y="-300" size="200 160"><XList name="list" m_element="@row" m_columns="1" m_autoAdjustSize="yes"/></scroll>
            </screen>
            """);
        Step();
        var screen = Open("PagesUI");
        var (view, list) = (screen.GetWidget<ScrollView>("view"), screen.GetWidget<XList>("list"));
        screen.GetWidget<UIToggleEx>("tabs").SetListener(static () => { });
        Assert.Equal(0, HiddenAbove(20));

        // The same number of rows filled in again must keep this place; only a tap on a tab may
        // lead back to the top.
        view.ScrollBy(Key.PageDown);
        Assert.Equal(136, HiddenAbove(20));
        Tap(screen, "tab2");
        // The old rows go first and the new ones come a frame later, so the return to the top has
        // to outlast an empty list.
        list.Resize(0);
        Assert.Equal(0, HiddenAbove(12));
        view.ScrollBy(Key.PageDown);
        // Setting the tab that is already open, as code does when there is news, is no tap and
        // leaves the page scrolled.
        screen.GetWidget<UIToggleEx>("tabs").SetTab("tab2", true);
        Assert.Equal(136, HiddenAbove(12));

        // Besides measuring, this fills the list: it steps, resizes, steps again and has the
        // bounds computed anew before it compares the content's top with that of the view.
        float HiddenAbove(int rows)
        {
            Step();
            list.Resize(rows);
            Step();
            view.InvalidateBounds();
            return MathF.Round(view.Bounds.Max.Y - view.Panel.Sides.Top);
        }
    }

    IEnumerable<string> Chosen() => m_tabs.gameObject.Children.Where(tab => tab.Find("select")!.ActiveSelf).Select(tab => tab.Name);

    [Fact]
    public void A_strip_scrolls_to_the_chosen_tab()
    {
        Layouts.Add("StripUI", """
            <screen name="StripUI" class="XUI">
              <templates><box name="tab" size="100 40"><box name="Select"/></box></templates>
              <box name="frame">
                <scroll name="strip" size="500 40" ScrollView.Movement="Horizontal" add="UICenterXListExtend">
                  <XList name="tabs" m_element="@tab" m_align="Left" x_padding="10"/>
                </scroll>
                <box name="preBtn" size="40 40" x="-290"/><box name="nextBtn" size="40 40" x="290"/>
              </box>
            </screen>
            """);
        Step();
        var screen = Open("StripUI");
        screen.GetWidget<XList>("tabs").Resize(8);
        var strip = screen.GetWidget<UICenterXListExtend>("strip");
        strip.Init(m_told.Add, UICenterXListExtend.Alignment.Right);

        (string Tab, float Place, bool Back, bool On)[] cases =
            [("6", -260, true, true), ("2", 0, false, true), ("7", -370, true, false), ("none", -370, true, false)];
        foreach (var (tab, place, back, on) in cases)
        {
            strip.SetTab(tab);
            // SetTab jumps, so the place is read without a step, whereas the buttons below glide
            // and need time.
            Assert.Equal((place, back, on), (strip.gameObject.LocalPosition.X, strip.preBtn!.ActiveSelf, strip.nextBtn!.ActiveSelf));
        }

        Tap(screen, "preBtn");
        Step(1);
        // One press goes back by one tab, -370 + 110 = -260.
        Assert.Equal(-260, strip.gameObject.LocalPosition.X, 0.5f);
        // Two quick steps go twice as far as one.
        foreach (var _ in (int[])[1, 2])
            Touches.Click(strip.preBtn!);
        Step(1);
        // Both presses count though the first hasn't finished its glide: -260 + 2 * 110 = -40.
        Assert.Equal(-40, strip.gameObject.LocalPosition.X, 0.5f);
        Tap(screen, "tabs/5");
        // SetTab reports each name, even the unknown one, while the two buttons only scroll and
        // report nothing.
        Assert.Equal(["6", "2", "7", "none", "5"], m_told);
        Assert.Equal(["5"],
            screen.GetWidget<XList>("tabs").Where(tab => tab.gameObject.Find("Select")!.Active).Select(tab => tab.gameObject.Name));
    }
}

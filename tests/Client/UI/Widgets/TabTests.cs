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
                <tab name="tab1" text="word_ok"/><tab name="tab2" text="word_ok"/><tab name="tab3" text="word_ok"/><tab name="tab4" text="word_ok"/>
              </tabs>
            </screen>
            """);
        Step();
        Assert.Empty(Errors);
        m_screen = Open("TabsUI");
        m_tabs = m_screen.GetWidget<UIToggleEx>("tabs")!;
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

        Assert.Equal([">tab1", "tab1>tab3", "tab3>tab3"], m_told);
        Assert.Equal("tab2", m_tabs.lastTabName);
        Assert.Equal(["tab4"], Chosen());
    }

    [Fact]
    public void An_unknown_tab_is_reported_and_leaves_none_chosen()
    {
        m_tabs.SetTab("tab2", true);

        Assert.False(m_tabs.SetTab("tab9", true));

        Expect("can not find the tab, tab name:tab9");
        Assert.Equal(2, m_told.Count);
        Assert.Empty(Chosen());
    }

    [Fact]
    public void Shown_tabs_share_the_width()
    {
        Elements.Find(m_screen, "tab2")!.SetActive(false);
        m_tabs.SetTab("tab1", false);
        Step();

        Assert.All(m_tabs.gameObject.Children, tab => Assert.Equal((600 - 2 * 4) / 3, tab.GetComponent<Widget>()!.Width));
        Assert.Equal((600 - 2 * 4) / 3, m_screen.GetWidget<Sprite>("tab1/select")!.Width);
    }

    [Fact]
    public void A_disabled_tab_takes_no_taps_and_keeps_its_look()
    {
        m_tabs.SetTabEnable("tab2", false);
        m_tabs.SetTab("tab1", false);

        Assert.Equal(ButtonState.Disabled, m_screen.GetWidget<Button>("tab2")!.State);
        Assert.NotEqual("tab2", Touches.Under(Desktop.ToWindow(Elements.Find(m_screen, "tab2")!.Position))?.Name);
    }

    IEnumerable<string> Chosen() => m_tabs.gameObject.Children.Where(tab => tab.Find("select")!.ActiveSelf).Select(tab => tab.Name);
}

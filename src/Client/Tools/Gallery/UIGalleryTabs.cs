/*
 * Sets up tabs, a pager, a strip of marks and two buttons that react to holding, all in OnStart.
 * Lists are filled before the pager or strip that works on them is started. The tabs and the strip
 * both write their choice into the label "chosen".
 */
namespace Crownmere;

/// <summary>Tabs, pages and touch gestures at work.</summary>
public sealed class UIGalleryTabs : XUI
{
    public override void OnStart()
    {
        var tabs = xWidget<UIToggleEx>("tabs");
        // Reads the caption from the chosen tab itself, so a tab must be current and have a label
        // when this runs.
        tabs.SetListener(() => xLabel("chosen").SetText(tabs.currentTab!.gameObject.GetComponentInChildren<Label>()!.Text));
        tabs.SetTabEnable("tab4", false);
        tabs.SetTab("tab1", true);

        xWidget<XList>("pages").Fill(["sylwen", "borrim", "captain", "witch"], static (page, name) =>
        {
            page.GetWidget<Label>("name").SetText(name);
            page.GetWidget<Sprite>("Icon").SetSpriteName("portrait_" + name);
        });
        // The same object carries the list and the pager, which is centred on page 0 once the
        // pages exist.
        var pager = xWidget<UICenterXListOnScrollView>("pages");
        xButton("pre").SetListener(_ => pager.CenterPre());
        xButton("next").SetListener(_ => pager.CenterNext());
        pager.Recenter(0, true);

        xWidget<XList>("marks").Fill(["Ruby", "Opal", "Amber", "Pearl", "Jade", "Onyx", "Topaz"], static (tab, name) =>
        {
            // The object takes the name of its mark, because the strip is told "Ruby" and reports
            // its choice by name as well.
            tab.Name = name;
            tab.GetWidget<Label>("name").SetText(name);
        });
        var strip = xWidget<UICenterXListExtend>("strip");
        strip.Init(name => xLabel("chosen").SetText(name));
        strip.SetTab("Ruby");

        xWidget<XRepeatButton>("feed").SetListener(count => xLabel("fed").SetInt(count));
        var dig = xWidget<XHoldOnEx>("dig");
        // Called on press and on release, with down telling the two apart. The count of digs comes
        // back as "times".
        dig.gameObject.SetPressListener((_, down) =>
            dig.SetHoldOnListener(down, 0.5f, 0.3f, new(this, ps => xLabel("dug").SetInt(ps.GetInt("times"))), null));
    }
}

using Crownmere.Tests.Client;

namespace Crownmere.Tests;

public sealed class CombatScreenTests : RoadTest
{
    [Fact]
    public void A_tap_on_a_head_uses_the_skill()
    {
        Misses.Clear();
        Misses.Log = Errors.Add;
        GoToCity();
        TestBattle.Start("H1,H2 M11,M3", 77, BattleDisplayType.Normal, static _ => { }, GlobalManager.SN_MAINLINE);
        RunUntilOpen("CombatUI");
        Run(3);
        var screen = UIMgr.instance.FindUI("CombatUI")!;
        var battle = GlobalManager.currentBattleState!;
        battle.aPlayerFormation.GetHero("H1")!.GetCombatController().FillRage(true);
        Run(30);
        var b = screen.FindDeep("H1")!.GetComponent<XActiveSkillButtonNew>()!;
        Console.WriteLine(b.m_rageFullState + " " + b.gameObject.Find("light")!.ActiveSelf);
        Console.WriteLine($"can {b.m_heroObj!.GetActiveSkillController().IsCanUseActiveSkill()} auto {battle.IsTeamAutoUseActiveSkill()} point {screen.GetComponent<UICombatMain>()!.CheckShowSkillBtnPoint("H1", b.m_heroObj)}");
        Listener.Get(b.HeroHead!.gameObject).Click!(b.HeroHead.gameObject);
        var ww = b.gameObject.GetWidget<Widget>("hero_list"); var g = UIMgr.instance.PlayFX(ww!, "ui/ui_fx_nuqi02", 1); Console.WriteLine($"made {g} {g?.Name} {g?.Parent?.Name} {ww}");
        Console.WriteLine(BattleMgr.instance.battleUserInputMgr.userInput); 
        Run(3); var fx = g;
        Console.WriteLine($"{fx?.Name} {fx?.Active} {fx?.Position} {b.gameObject.Position} {fx?.Parent?.Name}");
        Console.WriteLine(string.Join("\n", Errors)); foreach (var r in b.gameObject.GetComponentInParent<Panel>()!.gameObject.Children) Console.WriteLine(r.Name);
        foreach (var w in fx!.GetComponentsInChildren<Widget>(true)) Console.WriteLine($"{w.gameObject.Name} {w.Depth} {w.Panel?.gameObject.Name} {w.FinalAlpha} {w.gameObject.LocalScale}");
        Assert.Equal("", string.Join("\n", Errors));
    }
}

namespace Crownmere;

/// <summary>The looks of a unit in battle: its bars, texts and effects, and how it shows, shines and fades.</summary>
public sealed partial class AvatarController : XBattleSmartBehaviour
{
    /// <summary>Shows the bars over the unit for a while; 0 is the usual time.</summary>
    public void ShowCombatBloodBar(float show_time = 0) => throw new NotImplementedException();

    public void HiddenCombatBloodBar() => throw new NotImplementedException(); // sic

    public bool IsShowBloodBar() => throw new NotImplementedException();

    /// <summary>Lifts the unit over the scene for a moment after a hit.</summary>
    public void ShowBeHitFlash() => throw new NotImplementedException();

    public void SetOverlay(bool b) => throw new NotImplementedException();

    /// <summary>Brings what was attached since into the same order as the unit.</summary>
    public void RefreshOverlay() => throw new NotImplementedException();

    public bool SetVisible(bool b) => throw new NotImplementedException();

    public void FadeOut(float time) => throw new NotImplementedException();

    public void RefreshName() => throw new NotImplementedException();

    /// <summary>Grows or shrinks the unit. Answers the uid by which the change is taken back.</summary>
    public string Scale(float scale, float speed, string uid) => throw new NotImplementedException();

    public void CancelScale(string uid) => throw new NotImplementedException();

    /// <summary>Adds what the views of so many units need to what is loaded before a battle.</summary>
    public static void GetPreLoadResource(Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads, int xobjectCount) =>
        throw new NotImplementedException();
}

namespace Crownmere;

/// <summary>Plays a unit's animations by name, tells how long they last and calls back at their moments.</summary>
public sealed partial class AnimationController : XBattleSmartBehaviour
{
    public bool IsPlaying(string name) => throw new NotImplementedException();

    public bool HaveState(string name) => throw new NotImplementedException();

    public bool IsLoopAnimation(string name) => throw new NotImplementedException();

    /// <summary>Seconds of one pass; 0 for a state that the unit lacks.</summary>
    public float GetAnimationLength(string name) => throw new NotImplementedException();

    public bool IsCurrentStateEnable() => throw new NotImplementedException();

    public void Play(string name) => Play(name, false, null);

    public void Play(string name, JsonTree? cfg) => Play(name, false, cfg);

    /// <summary>Plays a state; one that the unit lacks changes nothing.</summary>
    public void Play(string name, bool restart, JsonTree? cfg) => throw new NotImplementedException();

    public void Reborn() => Play("Reborn");

    /// <summary>Plays a state when the current one has run once.</summary>
    public void PlayQueue(string name) => throw new NotImplementedException();

    /// <summary>Calls back at a part (0 to 1) of the current animation.</summary>
    public bool AddAnimationEvent(float time, CsCallbackFunc? callback) => throw new NotImplementedException();

    public void ClearAnimationEvent() => throw new NotImplementedException();

    public void PauseCurrentAnimation() => throw new NotImplementedException();

    public void ResumeCurrentAnimation() => throw new NotImplementedException();

    public string GetDebugInfo() => throw new NotImplementedException();

    /// <summary>Adds nothing: animations come with the models.</summary>
    public static void GetPreLoadResources(Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads) { }

    public void GetPreLoadResource(Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads) { }
}

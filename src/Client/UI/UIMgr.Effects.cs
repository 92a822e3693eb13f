namespace Crownmere;

/// <remarks>Sounds, small motions and checks that many screens share.</remarks>
public sealed partial class UIMgr
{
    public void PlaySound(string sound_name, string type = "Voice_Sound2") { }

    /// <summary>Switches on the children of one name and all others off; the last one that is on.</summary>
    public static GameObject? MutualActivate(GameObject parent, string child_name)
    {
        GameObject? chosen = null;
        foreach (var child in parent.GetSubObjects())
        {
            child.SetActive(child.Name == child_name);
            if (child.ActiveSelf)
                chosen = child;
        }
        return chosen;
    }
}

namespace Crownmere;

/// <remarks>The effects that a unit carries.</remarks>
public sealed partial class AvatarController
{
    public string AddFX(GameObject? sender, string fx_id) => AddFX(sender, fx_id, "");

    public string AddFX(GameObject? sender, string fx_id, string belong_skill_id) => AddFX(sender, "", fx_id, belong_skill_id, 0);

    /// <summary>Attaches an effect. Answers its uid, or an empty text when there is none.</summary>
    public string AddFX(GameObject? sender, string boneName, string fxID, string belong_skill_id, float keep_time) =>
        throw new NotImplementedException();

    public void RemoveFX(string? fx_uid) => throw new NotImplementedException();

    /// <summary>Ends all effects but those that play out by themselves.</summary>
    public void RemoveAllFX() => throw new NotImplementedException();
}

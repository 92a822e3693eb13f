/*
 * Sends the server what the player picks for the lord's face, frame, clothes and flag, and writes
 * the outcome into the player's data once the answer is there. Pages such as UILordInfo listen to
 * some of those data and redraw from them. Buying clothes leads on to wearing them, and a change
 * of frame goes through WearFrame, which also corrects the list that LordHeadViwe stored.
 * Purchases of faces and frames store nothing here and hand the answer to the caller.
 */
namespace Crownmere;

/// <remarks>Requests that change how the lord looks.</remarks>
public sealed partial class MainActorController
{
    /// <summary>
    /// The first two are marks in avatar_box_list, ChangeFrame is a type for ChangeAvatar and
    /// NamedByPicture a value of avatar_id_type, so the two 2s are unrelated.
    /// </summary>
    const int FrameOwned = 2, FrameWorn = 3, ChangeFrame = 2, NamedByPicture = 1;

    /// <summary>Fetches the faces and frames that the player has.</summary>
    public static void LordHeadViwe(UIEventCallback? cb) => Ask("LordAction.avatarView", null, info => // sic
    {
        // The lord may be gone when the answer comes; then nothing is stored, but the callback
        // still runs.
        GlobalManager.main_actor.Alive()?.GetPropController().UpdatePropertySet(new() { ["avatarView"] = info });
        cb?.Invoke(info);
    });

    /// <param name="type">1: a hero's face; 2: a frame.</param>
    public void ChangeAvatar(string id, int type, UIEventCallback? cb) =>
        Ask("LordAction.changeAvatar", JsonTree.Create("type", type, "avatar_id", id), info =>
        {
            if (type == ChangeFrame)
                WearFrame(id, info);
            else
                SetLordAvatar(id);
            cb?.Invoke(info);
        });

    /// <summary>
    /// The property head reads lord.head and falls back to H21 for an id that doesn't begin with H.
    /// </summary>
    public void SetLordAvatar(string avatar) => Player.UpdatePropertySet(new() { ["lordAvatar"] = avatar, ["lord.head"] = avatar });

    public void BuyLordHead(int avatar, UIEventCallback? cb) => Ask("LordAction.buyAvatar", JsonTree.Create("avatar_id", avatar), cb);

    public void BuyHeadBox(string avatar_id, UIEventCallback? cb) =>
        Ask("LordAction.buyHeadBox", JsonTree.Create("avatar_id", avatar_id), cb);

    /// <summary>Tells the server that the player has looked at a new frame.</summary>
    public void SeeHeadBox(string avatar_id) =>
        ZemBridge.Quietly(() => Ask("LordAction.seeHeadBox", JsonTree.Create("avatar_id", avatar_id)));

    /// <summary>Buys pieces of clothing and puts them on.</summary>
    public void BuyFashion(List<string> ids, Action? cb) => Ask("LordAction.batchBuyLordFashion", Clothes(ids), info =>
    {
        var changes = new JsonTree { ["lord.dress"] = info.GetSubJsonTree("dress") };
        // Without a sword in the answer the lord's power stays as it was.
        if (info.ContainsKey("sword"))
            changes["lord.sword"] = info.GetInt64("sword");
        Player.UpdatePropertySet(changes);
        // Wearing is a second request, so the callback waits for both answers.
        SetFashion(ids, cb);
    });

    public void SetFashion(List<string> ids, Action? cb) => Ask("LordAction.setLordFashion", Clothes(ids), info =>
    {
        Player.UpdatePropertySet(new() { ["lord.dressOn"] = info.GetSubJsonTree("dressOn") });
        cb?.Invoke();
    });

    public void ChangeCountryCode(string code, UIEventCallback? cb) =>
        Ask("UserAction.changeCountryCode", JsonTree.Create("code", code), info =>
        {
            Player.SetString("lord.country_code", code, true);
            cb?.Invoke(info);
        });

    /// <summary>Switches a notice on (1) or off (0).</summary>
    public void reqNoticeSetting(int id, int setting, XCallbackFunc? cb) =>
        Ask("UserAction.gameNoticeSetting", JsonTree.Create("id", id, "setting", setting), info =>
        {
            Player.SetInt($"notice_setting.{id}", setting, true);
            cb?.Invoke(info);
        });

    /// <summary>The ids stand bare between the brackets.</summary>
    static JsonTree Clothes(List<string> ids) => JsonTree.Create("fashion_json", $"[{string.Join(',', ids)}]");

    void WearFrame(string id, JsonTree info)
    {
        var worn = info.GetString("avatar_box_id");
        // The id is also put back into the answer, because ChangeAvatar hands that to its callback
        // afterwards.
        if (info.GetInt("avatar_id_type") == NamedByPicture)
            info["avatar_box_id"] = worn = GetHeadBoxIdByIconName(worn);
        Player.SetString("lord.headBox", worn, true);
        var frames = Player.GetSubJsonTree("avatarView.avatar_box_list") ?? [];
        // With frame A at 3 and B at 2, choosing B leaves A at 2 and B at 3; a frame with another
        // mark keeps it.
        foreach (var frame in frames.GetKeysArray())
            if (frame == id)
                frames[frame] = FrameWorn;
            else if (frames.GetInt(frame) == FrameWorn)
                frames[frame] = FrameOwned;
    }
}

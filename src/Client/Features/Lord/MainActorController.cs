namespace Crownmere;

/// <summary>The player's lord: who he is, what he owns and how strong he is, always as the player's data say now.</summary>
public sealed partial class MainActorController : XActorBehaviour
{
    const string FirstHead = "H21", FirstFace = "portrait_aldric";

    public string uid => Player.GetString("lord.uid");

    /// <summary>The player's key in all records of the game.</summary>
    public string uidk => Player.GetString("lord.uidk");

    public string zemUID => uidk;

    public string id => Player.GetString("id") is { Length: > 0 } id ? id : uid;

    public string name => Player.GetString("lord.name");

    public string actor_name => name;

    public string lordName => name;

    public string lordNickName => Player.GetString("lord.nickName");

    /// <summary>The kingdom that the lord comes from.</summary>
    public int k => Player.GetInt("lord.k");

    /// <summary>Where his castle stands on the world map.</summary>
    public int x => Player.GetInt("lord.x");

    public int y => Player.GetInt("lord.y");

    public string nation_id => Player.GetString("k");

    public string nation_name => "S" + nation_id;

    public LordState state => (LordState)Player.GetInt("lord.lordState");

    /// <summary>The sign of where the lord is; empty while he is at home.</summary>
    public string stateIcon => state switch
    {
        LordState.LORD_STATE_MARCH => "image_chuzhan",
        LordState.LORD_STATE_SHELTER => "image_bihusuo",
        LordState.LORD_STATE_DIED => "image_yisiwang",
        LordState.LORD_STATE_PRISON => "image_qiujin",
        _ => "",
    };

    /// <summary>The power of all that he has.</summary>
    public long sword => Player.GetInt64("lord.sword");

    public JsonTree? resources => Player.GetSubJsonTree("user_info.score");

    public long diamond => GetRes("D");

    public long recharge_diamond => diamond;

    public long money => GetRes("G");

    public int vip_level => Player.GetInt("user_info.vip_lv");

    public int vip_pointLevel => vip_level;

    /// <summary>So many seconds at the end of a build or a research are free.</summary>
    public int vip_free_time => ConfigManager.GetConfig("payment_vip_effect", vip_level)?.GetInt("vip_effect.free_time") ?? 0;

    /// <summary>The hero whose face the lord wears.</summary>
    public string head => Player.GetString("lord.head") is ['H', ..] head ? head : FirstHead;

    public int lordHeadSkinId => Math.Max(0, Player.GetInt($"heroView.had.{head}.skin_id"));

    /// <summary>The picture of that face.</summary>
    public string lordAvatar => HeroController.GetHeroSkinHeadIcon(GetHeadSpriteName(head), lordHeadSkinId);

    public int lordHeadVer => Player.GetInt("lord.p_head");

    /// <summary>The frame around the face.</summary>
    public string headBox => Player.GetString("lord.headBox");

    public override void OnStart()
    {
        base.OnStart();
        m_lordLv = lastLordLv = level;
        Player.SetPropertyChangeEventListener("lord.lv", this, OnLevelChanged);
        Player.SetPropertyChangeEventListener("lord.exp", this, OnExperienceChanged);
        gameObject.GetComponent<ZemMsgDispatch>()?.RegisterHandler(ZemMsgNo.ACK_SYNC_SWORD, this, OnSword);
    }

    /// <summary>The face of a hero; of one who is unknown, that with which all lords begin.</summary>
    public static string GetHeadSpriteName(string heroId) =>
        (ConfigManager.GetConfig("hero", heroId) ?? ConfigManager.GetConfig("hero", FirstHead))?.GetString("icon") ?? FirstFace;

    /// <summary>The picture of a frame round a lord's face, by the frame's id or by that name itself; empty for an unknown one.</summary>
    public static string GetHeadBorderPicNameById(string id) =>
        ConfigManager.GetConfig("lord_head", id)?.GetString("pic_name")
        ?? (ConfigManager.GetConfig("lord_head")?.Any(row => ((JsonTree)row.Value!).GetString("pic_name") == id) == true ? id : "");

    /// <summary>The amount of a resource by its letter: W, S, I, R, G or D.</summary>
    public long GetRes(string id) => id is "W" or "S" or "I" or "R" or "G" or "D" ? Player.GetInt64($"user_info.score.{id}") : 0;

    public void SetLordSword(long sword) => Player.UpdatePropertySet(new() { ["lord.sword"] = sword });

    /// <summary>Fetches the lord's whole record anew.</summary>
    public void ViewLordInfo(UIEventCallback? cb = null) =>
        Ask("LordAction.lordView", null, lord =>
        {
            if (!lord.IsEmpty())
                Player.UpdatePropertySet(new() { ["lord"] = lord });
            cb?.Invoke(lord);
        });

    /// <summary>Switches a notice on (1) or off (0).</summary>
    public void reqNoticeSetting(int id, int setting, XCallbackFunc? cb) =>
        Ask("UserAction.gameNoticeSetting", JsonTree.Create("id", id, "setting", setting), info =>
        {
            Player.SetInt($"notice_setting.{id}", setting, true);
            cb?.Invoke(info);
        });

    void OnSword(XEvent e) => SetLordSword(e.ps.GetInt64("sword"));
}

public static partial class Game
{
    public static MainActorController Lord => GlobalManager.main_actor.GetMainActorController();
}

public static partial class GameObjectComponentEx
{
    public static MainActorController GetMainActorController(this GameObject go) => go.GetComponent<MainActorController>()!;
}

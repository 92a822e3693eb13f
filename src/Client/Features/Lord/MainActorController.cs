namespace Crownmere;

/// <summary>The player's lord: who he is, what he owns and how strong he is, always as the player's data say now.</summary>
public sealed partial class MainActorController : XActorBehaviour
{
    /// <summary>With these all lords begin.</summary>
    const string FirstHead = "H21", FirstFace = "portrait_aldric", FirstFigure = "aldric";

    /// <summary>The whole record, as "LordAction.lordView" answers it.</summary>
    public JsonTree lord => Player.GetSubJsonTree("lord") ?? new();

    public string uid => Player.GetString("lord.uid");

    /// <summary>The player's key in all records of the game.</summary>
    public string uidk => Player.GetString("lord.uidk");

    public string zemUID => uidk;

    /// <summary>The player's key as it may be shown.</summary>
    public string uidk_ec => Player.GetString("lord.uidk_ec");

    /// <summary>The account at the company through which he logs in.</summary>
    public string platformUID => Player.GetString("platform_user_id");

    public string id => Player.GetString("id") is { Length: > 0 } id ? id : uid;

    public string name => Player.GetString("lord.name");

    public string actor_name => name;

    public string lordName => name;

    public string lordNickName => Player.GetString("lord.nickName");

    /// <summary>The short name of his alliance.</summary>
    public string gshortname => Player.GetString("lord.gshortname");

    /// <summary>The flag that he chose.</summary>
    public string CountryCode => Player.GetString("lord.country_code");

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

    /// <summary>The hero whose face the lord wears.</summary>
    public string head => Player.GetString("lord.head") is ['H', ..] head ? head : FirstHead;

    public int lordHeadSkinId => Math.Max(0, Player.GetInt($"heroView.had.{head}.skin_id"));

    /// <summary>The picture of that face.</summary>
    public string lordAvatar => HeroController.GetHeroSkinHeadIcon(GetHeadSpriteName(head), lordHeadSkinId);

    public int lordHeadVer => Player.GetInt("lord.p_head");

    /// <summary>The frame around the face.</summary>
    public string headBox => GetHeadBoxIdByIconName(Player.GetString("lord.headBox"));

    /// <summary>When the player came into the world, by the server's time.</summary>
    public int login_time { get; set; }

    public override void OnStart()
    {
        m_lordLv = lastLordLv = level;
        Player.SetPropertyChangeEventListener("lord.lv", this, OnLevelChanged);
        Player.SetPropertyChangeEventListener("lord.exp", this, OnExperienceChanged);
        Player.SetPropertyChangeEventListener("last_energy", this, OnEnergyChanged);
        Player.SetPropertyChangeEventListener("stamina", this, OnStamina);
        m_standing = (state, IsKing);
        Player.SetPropertyChangeEventListener("lord.lordState", this, OnStanding);
        Player.SetPropertyChangeEventListener("lord.titleId", this, OnStanding);
        gameObject.GetComponent<ZemMsgDispatch>()?.RegisterHandler(ZemMsgNo.ACK_SYNC_SWORD, this, OnSword);
    }

    public override void OnLateStart()
    {
        ViewLordInfo();
        UpdateEnergyEvent();
        AwaitStamina();
    }

    /// <summary>The figure of the hero whose face he wears.</summary>
    public static string lordResPath => GlobalManager.main_actor.Alive() is null ? "" : GetFigure(Lord.head, Lord.lordHeadSkinId);

    /// <summary>The face of a hero; of one who is unknown, that with which all lords begin.</summary>
    public static string GetHeadSpriteName(string heroId) => HeroRow(heroId)?.GetString("icon") ?? FirstFace;

    /// <summary>The figure of a lord with a hero's face.</summary>
    public static string GetFigure(string head, int skin) => HeroController.GetHeroSkinPath(GetLordModeResPathByHeadId(head), skin);

    /// <summary>The figure with which a new lord begins: 1001 is a man, 2001 a woman.</summary>
    public static string GetModelPathByActorID(string actor_id) => actor_id switch { "1001" => "nanzhujue", "2001" => "nvzhujue", _ => "" };

    public static string GetLordModeResPathByHeadId(string head) => HeroRow(head)?.GetString("res_path") ?? FirstFigure;

    public void SetLordSword(long sword) => Player.UpdatePropertySet(new() { ["lord.sword"] = sword });

    /// <summary>Fetches the lord's whole record anew.</summary>
    public void ViewLordInfo(UIEventCallback? cb = null) =>
        Ask("LordAction.lordView", null, lord =>
        {
            if (!lord.IsEmpty())
            {
                // The news of a move leads him to the new place. It may come after this answer, which would hide that anything moved.
                (lord["k"], lord["x"], lord["y"]) = (k, x, y);
                Player.Renew("lord", lord);
            }
            cb?.Invoke(lord);
        });

    static JsonTree? HeroRow(string id) => ConfigManager.GetConfig("hero", id) ?? ConfigManager.GetConfig("hero", FirstHead);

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

namespace Crownmere;

/// <summary>The player's skins for castle, armies and signature, and all that he can do with them.</summary>
public sealed partial class MarchSkinController : XActorBehaviour
{
    /// <summary>The skin that everybody has.</summary>
    public const int defaultCateId = 0;

    const string FLAG_SKIN_TRANSMOGRIFICATION = "flag_skin_transmogrification";

    /// <summary>The skins of each kind as the server told them last; nothing until somebody has asked for them.</summary>
    readonly Dictionary<enItemType, JsonTree> m_data = [];

    public override void OnStart()
    {
        foreach (var kind in SkinKind.All)
            CheckSkinPoint(kind);
        PlayerEvents.SetEventListener(CommonEventName.Item_List_Type, this, CheckSkinPoint);
    }

    /// <summary>Hands over the skins of a kind, or the frames for the lord's face, and asks the server for them when need be.</summary>
    public void SkinView(enItemType type, UIEventCallback? cb, bool forceReq = false)
    {
        if (!forceReq && m_data.GetValueOrDefault(type) is { } known)
            cb?.Invoke(known);
        else if (type == enItemType.LORD_HEAD_FRAME)
            MainActorController.LordHeadViwe(info => cb?.Invoke(m_data[type] = info)); // sic
        else if (SkinKind.Find((int)type) is { } kind)
            Ask(kind.Action + ".list", null, info =>
            {
                if (!info.ContainsKey(kind.Worn))
                {
                    GlobalManager.LogError($"No skins in the reply of {kind.Action}.list");
                    return;
                }
                UpdateBuySkinPack(kind, info.GetSubJsonTree("pack"));
                m_data[type] = info;
                CheckSkinPoint(kind);
                cb?.Invoke(info);
            });
        else
            GlobalManager.LogError("Invalid request");
    }

    /// <summary>The player's skins of a kind by their numbers, each with its level and its end.</summary>
    public JsonTree? GetSkinList(enItemType type) => SkinKind.Find((int)type) is { } kind ? Data(kind)?.GetSubJsonTree(kind.Owned) : null;

    /// <summary>What the player lets the map show: a skin, or nothing to show what he wears.</summary>
    public string GetMapSkin(enItemType type) => SkinKind.Find((int)type) is { } kind ? Data(kind)?.GetString(kind.OnMap) ?? "" : "";

    public int GetSkinCateId(enItemType type) => SkinKind.Find((int)type) is { } kind ? Data(kind)?.GetInt(kind.Worn) ?? 0 : 0;

    /// <summary>Whether a skin is the player's for good.</summary>
    public bool ActivatedPerpetualSkin(enItemType type, int cate_id) => GetSkinList(type)?.GetInt($"{cate_id}.e_t") == SkinKind.ForEver;

    /// <summary>Whether the skin that an item brings is the player's for good.</summary>
    public bool ActivatedPerpetualSkin(enItemType type, string itemId) =>
        GetSkinCfg(type)?.GetInt(itemId + ".cate_id") is > 0 and var skin && ActivatedPerpetualSkin(type, skin);

    /// <summary>Makes skins of their pieces.</summary>
    public static void ComposeMarchSkin(enItemType type, string item_id, int item_num, UIEventCallback? cb) =>
        Send(type, "compose", JsonTree.Create("item_id", item_id, "item_num", item_num), (_, info) => cb?.Invoke(info));

    /// <summary>Puts on the skin that an item brings. When that is the player's for good, the item becomes pieces.</summary>
    /// <param name="cancelMapCb">Told when the player then lets the map show what he wears.</param>
    public void UseMarchSkin(enItemType type, string item_id, UIEventCallback? cb, Action? cancelMapCb)
    {
        if (SkinKind.Find((int)type) is null)
            return;
        if (ActivatedPerpetualSkin(type, item_id))
            Change(type, "useSkin", JsonTree.Create("item_id", item_id), "skin_to_pieces", cb);
        else if (ZemItemController.GetItemCfg(item_id)?.GetString("cate_id") is { Length: > 0 } skin)
            ShowTransmogrificationTip(type, skin, Use, cancelMapCb);
        else
            Use();

        void Use() => SkinView(type, _ => Change(type, "useSkin", JsonTree.Create("item_id", item_id), "Maincity_299", cb));
    }

    /// <summary>Wears a skin that the player has; none for what all others wear.</summary>
    /// <param name="showChangeTip">Tells him first that only one skin works at a time.</param>
    /// <param name="cancelMapCb">Told when the player then lets the map show what he wears.</param>
    public void ChangeSkin(enItemType type, string skin_id, bool showChangeTip, UIEventCallback? cb, Action? cancelMapCb)
    {
        if (SkinKind.Find((int)type) is null)
            return;
        if (showChangeTip)
            AskFirst("Marsch_effektedesc1", Wear);
        else
            Wear();

        void Wear() => ShowTransmogrificationTip(type, skin_id == "" ? SkinKind.Default : skin_id, () =>
            Change(type, "change", skin_id == "" ? new() : JsonTree.Create("skin_id", skin_id), "Maincity_299", cb), cancelMapCb);
    }

    /// <summary>Chooses what the map shows; "" for what the player wears.</summary>
    public void SetMapSkin(enItemType type, string skin_id, UIEventCallback? cb) =>
        Send(type, "setMapSkin", JsonTree.Create("skin_id", skin_id), (kind, info) =>
        {
            m_data.GetValueOrDefault(type)?.SetString(kind.OnMap, skin_id);
            cb?.Invoke(info);
        });

    public void UpgradeSkin(enItemType type, string skin_id, UIEventCallback? cb) =>
        Change(type, "lvUp", JsonTree.Create("skin_id", skin_id), "skin_raised", info =>
        {
            CheckSkinPoint(SkinKind.Find((int)type)!);
            cb?.Invoke(info);
        });

    /// <summary>A note that the player must confirm; closing it is a no.</summary>
    internal static void AskFirst(string text, Action then, params object[] words) =>
        UIMgr.instance.ShowMessageBox(Localization.Get(text, words), MessageBoxMode.CUSTOM_CLOSE,
        [Localization.Get("word_ok")], answer =>
        {
            if (answer.GetInt("btnIndex") == 1)
                then();
        }, tip: "word_prompt");

    JsonTree? Data(SkinKind kind) => m_data.GetValueOrDefault((enItemType)kind.Type) ?? Player.GetSubJsonTree(SkinKind.Record);

    static void Send(enItemType type, string action, JsonTree request, Action<SkinKind, JsonTree> then)
    {
        if (SkinKind.Find((int)type) is { } kind)
            Ask($"{kind.Action}.{action}", request, info => then(kind, info));
    }

    /// <summary>Sends what changes the lord's power, and says by how much.</summary>
    void Change(enItemType type, string action, JsonTree request, string prefix, UIEventCallback? cb)
    {
        var power = Player.GetInt64("lord.sword");
        Send(type, action, request, (kind, info) =>
        {
            if (m_data.GetValueOrDefault(type) is { } known)
                foreach (var key in (string[])[kind.Worn, kind.Owned])
                    if (info.ContainsKey(key))
                        known[key] = info[key];
            UpdateSword(info.GetInt64("lord_sword", power) - power, Localization.Get(prefix));
            cb?.Invoke(info);
        });
    }

    static void UpdateSword(long gain, string prefix)
    {
        var text = gain == 0 ? prefix : $"{prefix}, {Localization.Get("strength")}{gain:+#;-#}";
        UIMgr.instance.ShowMessage(text, show_icon: gain != 0);
    }

    /// <summary>Packs of this kind that are sold no longer leave the list.</summary>
    void UpdateBuySkinPack(SkinKind kind, JsonTree? sold)
    {
        const string Packs = SkinKind.Record + ".list";
        var packs = Player.GetSubJsonTree(Packs)?.Clone() ?? new();
        foreach (var pack in packs.GetKeysArray())
            if (pack.StartsWith(kind.Pack, StringComparison.Ordinal) && sold?.ContainsKey(pack) != true)
                packs.Remove(pack);
        packs.Merge(sold ?? JsonTree.Empty);
        Player.UpdatePropertySet(new() { [Packs] = packs });
    }

    /// <summary>While the map shows another skin than he is about to wear, the player is asked whether that shall stay so.</summary>
    void ShowTransmogrificationTip(enItemType type, string skin_id, Action request, Action? cancelMapCb)
    {
        var shown = GetMapSkin(type);
        if (shown == "" || shown == skin_id)
            request();
        else
            UIMgr.instance.AskDaily(FLAG_SKIN_TRANSMOGRIFICATION, keep => UIMgr.instance.ShowOKCancelMessageBox3(
                Localization.Get("wold_Transformation_inheritance", $"{Tints.Strong}{GetMarchSkinName(type, shown)}[-]"), keep, answer =>
                {
                    // He may also close the box and wear what he wore.
                    if (answer.GetInt("btnIndex") != 2)
                        return;
                    request();
                    SetMapSkin(type, "", _ => cancelMapCb?.Invoke());
                }, "word_prompt", customTexts: UIMgr.S_BtnKeys_OK_CANCLE, check_box: true), request);
    }
}

public static partial class Game
{
    public static MarchSkinController Skins => GlobalManager.main_actor.GetMarchSkinController();
}

public static partial class GameObjectComponentEx
{
    public static MarchSkinController GetMarchSkinController(this GameObject go) => go.GetComponent<MarchSkinController>()!;
}

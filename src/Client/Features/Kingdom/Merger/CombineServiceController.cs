namespace Crownmere;

/// <summary>The fair at which kingdoms look for a partner to become one with.</summary>
public sealed class CombineServiceController : XActorBehaviour
{
    const string Place = "kingdom_merge_act", Waits = "merge", Agreed = "agree";

    public static JsonTree? GetCombineServiceViewData => Player.GetSubJsonTree(Place);

    public static int GetStartTime => View.GetInt("start_time");

    /// <summary>Until when the kings may choose.</summary>
    public static int GetEndTime => View.GetInt("end_time");

    /// <summary>Until when the result is shown.</summary>
    public static int GetShowEndTime => View.GetInt("show_time");

    public static int GetRemainSeconds => Remaining(GetEndTime);

    public static int GetRemainShowEndSeconds => Remaining(GetShowEndTime);

    public static bool IsCombineServiceActivityOpen => GetRemainSeconds > 0;

    public static bool HasMatchedKingdom => View.GetBool("have_match");

    /// <summary>The grade of the player's kingdom: "A" invites, "B" applies, "S" only looks on.</summary>
    public static string level => View.GetString("level") is { Length: > 0 } grade ? grade : "B";

    public static string curLevelSprite => levelSprite(level);

    public static List<JsonTree>? kingdomList => GetCombineServiceViewData?.GetSubJsonTreeList("kingdom_list");

    public static long curSword => View.GetInt64("sword");

    public static string curKingName => View.GetString("kingdom_name");

    /// <summary>The partner that was found; empty as long as nothing is decided, "0" when there is none.</summary>
    public static string confirm => View.GetString("confirm");

    public static bool isKing => View.GetInt("is_king") == 1;

    /// <summary>The player's kingdom takes part.</summary>
    public static bool isSet => View.GetInt("is_set") == 1;

    public static JsonTree? applyInfo => View.GetSubJsonTree("apply");

    public static JsonTree? inviteInfo => View.GetSubJsonTree("invite");

    static JsonTree View => GetCombineServiceViewData ?? JsonTree.Empty;

    public static string levelSprite(string lv) => "btn_pingji" + lv;

    public static JsonTree? Find(string kid) => kingdomList?.Find(kingdom => kingdom.GetString("kid") == kid);

    public static string GetLevelByKid(string kid) => Find(kid)?.GetString("level") ?? "";

    public static long GetSwordByKid(string kid) => Find(kid)?.GetInt64("sword") ?? 0;

    public static bool isApplyed(string kid) => applyInfo?.GetString(kid) == Waits; // sic

    public static bool isApplyedAgree(string kid) => applyInfo?.GetString(kid) == Agreed;

    public static bool isInvited(string kid) => inviteInfo?.GetString(kid) == Waits;

    public static bool isInvitedAgree(string kid) => inviteInfo?.GetString(kid) == Agreed;

    public void RequestKingdomServerMerge(UIEventCallback? cb) =>
        Ask("WorldwarAction.kingdomServerMerge", then: info => TakeOver(info, cb));

    /// <param name="type">"merge" asks, "cancel" takes that or a word back, "agree" and "refuse" answer.</param>
    public void RequestSetKingdomServerMerge(string targetKid, string type, UIEventCallback? cb)
    {
        if (isSet)
            Ask("WorldwarAction.setKingdomServerMerge", JsonTree.Create("target_kid", targetKid, "type", type), info => TakeOver(info, cb));
        else
            UIMgr.instance.ShowMessage("word_not_set");
    }

    /// <summary>Replaces what is known. The list of kingdoms, and who the player is, come only with the whole view.</summary>
    public void UpdateCombineServiceViewData(JsonTree info)
    {
        var (old, isWhole) = (View, info.ContainsKey("kingdom_list"));
        var source = isWhole ? info : old;
        Player.UpdatePropertySet(new()
        {
            [Place] = info.GetSubJsonTree("act_info"),
            [Place + ".kingdom_name"] = (info.ContainsKey("kingdom_name") ? info : old).GetString("kingdom_name"),
            [Place + ".kingdom_list"] = source.GetSubJsonTreeList("kingdom_list"),
            [Place + ".is_king"] = source.GetInt("is_king"),
            [Place + ".is_set"] = source.GetInt("is_set"),
        });
    }

    /// <summary>Opens the fair for those who may take part, and else its result.</summary>
    public void OpenView() => RequestKingdomServerMerge(static _ =>
    {
        if (isSet && level != "S")
            UICombineService.ShowUI();
        else
            UICombineServiceResult.ShowUI();
    });

    void TakeOver(JsonTree? info, UIEventCallback? cb)
    {
        if (info is not { Count: > 0 })
            return;
        UpdateCombineServiceViewData(info);
        cb?.Invoke(info);
    }

    static int Remaining(int end) => end < 1 ? 0 : Math.Max(0, end - Now);
}

public static partial class Game
{
    public static CombineServiceController KingdomMerger => GlobalManager.main_actor.GetComponent<CombineServiceController>()!;
}

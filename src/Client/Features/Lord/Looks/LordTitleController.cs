namespace Crownmere;

/// <summary>The title that the lord wears, and the requests about those that he has.</summary>
public sealed class LordTitleController : XActorBehaviour
{
    const string Worn = "lord.lord_title", Times = "lord.lord_title_num";

    public string GetLordTitle() => Player.GetString(Worn);

    /// <param name="cb">Gets the titles that the lord has, by their ids.</param>
    public static void GetLordTitleView(UIEventCallback? cb) => Ask("LordAction.lordTitleView", null, cb);

    /// <param name="titleId">Empty takes the worn title off.</param>
    public void SetLordTitle(string titleId, UIEventCallback? cb) =>
        Ask("LordAction.setLordTitle", titleId == "" ? null : JsonTree.Create("title", titleId), info =>
        {
            var title = info.GetString("title");
            UIMgr.instance.ShowMessage(title == "" ? "uninstell_succes" : "word_mosaicS", true); // sic
            Player.SetInt(Times, info.GetInt("num"), false);
            Player.SetString(Worn, title, true);
            cb?.Invoke(info);
        });
}

public static partial class Game
{
    public static LordTitleController Titles => GlobalManager.main_actor.GetComponent<LordTitleController>()!;
}

namespace Crownmere;

/// <summary>When lords fight for each of the wonders next.</summary>
public sealed class UIWonderOpenTime : XUI
{
    /// <summary>Before a kingdom has had a king, what lies further off than five days isn't counted yet.</summary>
    const int Far = 432000;

    public UIWonderOpenTime() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="jst">The wonders: "type", the id of each, and "time".</param>
    /// <param name="boundId">How many kings there have been.</param>
    public static void Show(List<JsonTree> jst, int boundId) =>
        UIMgr.instance.ShowUI("WonderOpenTimeUI", JsonTree.Create("timeList", jst, "boundId", boundId));

    /// <summary>Asks the server for the times first.</summary>
    public static void Show() => Ask("GroupAction.getMapViewPos", new(), static info =>
    {
        if (info.GetSubJsonTree("wonderOpenTime") is { } times)
            Show([.. times.GetKeys().Select(id => JsonTree.Create("type", id, "time", times.GetInt64(id)))
                .OrderBy(static one => one.GetInt64("time"))],
                info.GetInt("boundId"));
    });

    public override void OnShow(XEvent e)
    {
        xWidget<XList>("list").Fill(e.ps.GetSubJsonTreeList("timeList"), ShowRow);
        this.FitToList();

        void ShowRow(GameObject row, JsonTree entry)
        {
            var (id, left) = (entry.GetString("type"), (int)(entry.GetInt64("time") - Now));
            var wonder = WorldController.GetWonderCfg(id) ?? JsonTree.Empty;
            var name = Localization.Get(GlobalManager.IS_NEW_MAP ? wonder.GetString("name_key") : "wonderCountdown_" + id);
            var (label, clock) = (row.GetWidget<Label>("Label"), row.GetWidget<XCountdown>("Label"));
            row.GetWidget<Sprite>("icon").SetSpriteName(wonder.GetString("pic_icon"), 58, 50);
            clock.StopCountDown();
            clock.before_string = "";
            if (left < 1)
                label.SetText(GlobalManager.IS_NEW_MAP
                    ? Localization.Get("in_battle_01", name + "...")
                    : Localization.Get("wonderBattle_" + id));
            else if (left >= Far && e.ps.GetInt("boundId") <= 1 && wonder.GetEnum<WonderType>("type") is WonderType.Big or WonderType.Small)
                label.SetText($"{name}  {Localization.Get("Maincity_not_open")}");
            else
            {
                clock.before_string = name + " ";
                clock.StartCountdown(left, XCountdown.MODE.D_H_M_S, () => ShowRow(row, entry));
            }
        }
    }
}

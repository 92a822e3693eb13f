using System.Globalization;

namespace Crownmere;

/// <summary>A technology or skill of the alliance on its page: its picture, name and how far it is.</summary>
public sealed class XUnionTechTreeCell : XUIBehaviour
{
    /// <param name="techid">Names its picture too.</param>
    /// <param name="techData">The rows of its levels.</param>
    public void SetInfo(string techid, JsonTree techData, int lv, int max_colunm)
    {
        var row = Place(techid, techData, lv, max_colunm);
        var last = Math.Max(1, techData.Count - 1);
        ShowTime(Alliance.IsStudied(techid) ? Player.GetInt("groupTech.up_tech_time") - Now : 0);
        ShowProgress((float)lv / last, $"{lv}/{last}");
        Lock(lv == 0 && !UnionTechUtil.IsUnlock(row.GetSubJsonTree("need_tech")));
    }

    /// <summary>The same for a skill, which shows its energy, or how long it still helps.</summary>
    public void SetSkill(string techid, JsonTree techData, int lv, int max_colunm)
    {
        var row = Place(techid, techData, lv, max_colunm);
        var left = Player.GetInt("groupTech.skill_end_time") - Now;
        var energy = Alliance.GetTechEnergyById(techid);
        var full = row.GetInt("POINT_E");
        var isCalled = Player.GetString("groupTech.skill_id") == techid && left > 0;
        ShowTime(isCalled ? left : 0);
        if (isCalled || lv == 0 || full <= 0)
            ShowProgress(0, "");
        else
            ShowProgress((float)energy / full, XUtil.OutOf(energy, full));
        Lock(lv < 1);
    }

    JsonTree Place(string techid, JsonTree techData, int lv, int max_colunm)
    {
        var row = techData.GetSubJsonTree(Math.Min(lv, techData.Count - 1).ToString(CultureInfo.InvariantCulture)) ?? new();
        XLordTechItem.ConfigPosTranToLocalPos(row.GetInt("pos.x"), row.GetInt("pos.y"), max_colunm, out var x, out var y);
        gameObject.LocalPosition = new(x, y, gameObject.LocalPosition.Z);
        xWidget<Sprite>("Icon").SetSpriteName(techid);
        xLabel("name").SetTextKey(row.GetString("name_key"));
        return row;
    }

    void ShowTime(int seconds)
    {
        xSubObject("CountDown").SetActive(seconds > 0);
        if (seconds > 0)
            xWidget<XCountdown>("time").StartCountdown(seconds, () => xSubObject("CountDown").SetActive(false));
    }

    void ShowProgress(float share, string text)
    {
        xWidget<Slider>("progressBar").Value = share;
        xLabel("progressBar").SetText(text);
    }

    void Lock(bool isLocked)
    {
        xSubObject("mask").SetActive(isLocked);
        xWidget<Sprite>("Icon").SetGrey(isLocked);
    }
}

namespace Crownmere;

/// <summary>A node of a <see cref="TechTree"/>: picture, name and progress. It lies dark while it waits for others.</summary>
public abstract class TechNode : XUIBehaviour
{
    /// <summary>Off for one that stands alone and stays where the layout puts it.</summary>
    public bool SetPos { get; set; } = true;

    /// <summary>Shows how long something still goes on; nothing when it is over.</summary>
    public void ShowTime(int seconds, StdCallbackFunc? then = null)
    {
        xSubObject("CountDown").SetActive(seconds > 0);
        if (seconds > 0)
            xWidget<XCountdown>("time").StartCountdown(seconds, then ?? (() => ShowTime(0)));
    }

    /// <summary>Shows picture and name in their place, and gives the row of a level.</summary>
    /// <param name="id">Names the picture too.</param>
    /// <param name="levels">The rows of all levels.</param>
    protected JsonTree Place(string id, JsonTree levels, int level, int columns)
    {
        // A level that the tables have lost shows as the last one that they know.
        var row = levels.GetTree(Math.Min(level, levels.Count - 1).ToString());
        if (SetPos)
        {
            XLordTechItem.ConfigPosTranToLocalPos(row.GetInt("pos.x"), row.GetInt("pos.y"), columns, out var x, out var y);
            gameObject.LocalPosition = new(x, y, gameObject.LocalPosition.Z);
        }
        xWidget<Sprite>("Icon").SetSpriteName(id);
        xLabel("name").SetTextKey(row.GetString("name_key"));
        return row;
    }

    protected void ShowLevel(int level, JsonTree levels)
    {
        var last = levels.Count - 1;
        ShowProgress((float)level / Math.Max(1, last), $"{level}/{last}");
    }

    protected void ShowProgress(float share, string text)
    {
        xWidget<Slider>("progressBar").Value = share;
        xLabel("progressBar").SetText(text);
    }

    protected void Lock(bool isLocked)
    {
        xSubObject("mask").SetActive(isLocked);
        xWidget<Sprite>("Icon").SetGrey(isLocked);
    }
}

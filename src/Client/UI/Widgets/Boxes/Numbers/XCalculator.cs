namespace Crownmere;

/// <summary>Keys to type a number of up to two thousand millions. Its layout is the part "keypad".</summary>
public sealed class XCalculator : Component
{
    const long Most = 2_000_000_000;

    /// <summary>The digits typed so far.</summary>
    public string strNum { get; private set; } = "";

    Label? num => gameObject.GetWidget<Label>("num");

    protected override void Start()
    {
        gameObject.GetWidget<Button>("clearBtn").SetListener(_ => UpdateRemoveBtnNum());
        var keys = Elements.Find(gameObject, "NumBtn");
        for (var digit = 0; digit < 10; digit++)
        {
            var key = digit;
            keys.GetWidget<Button>($"{key}Btn").SetListener(_ => UpdateAddBtnNum(key));
        }
    }

    public string GetNum() => strNum = strNum == "" ? "0" : strNum;

    public void Clearn() // sic
    {
        strNum = "";
        num.SetText("0");
    }

    public void UpdateAddBtnNum(int index)
    {
        strNum += index;
        if (long.Parse(strNum) > Most)
            strNum = Most.ToString();
        num.SetText(strNum);
    }

    /// <summary>Takes the last digit away.</summary>
    public void UpdateRemoveBtnNum()
    {
        strNum = strNum.Length > 1 ? strNum[..^1] : "";
        num.SetText(strNum == "" ? "0" : strNum);
    }
}

namespace Crownmere;

/// <summary>A check box that tells its state after each change, and can be fixed.</summary>
public sealed class XCheckBox : XUIBehaviour
{
    BoolDelegate? m_cb;
    bool? m_told;

    public bool isCheck { get; private set; }

    public bool disable { get; private set; }

    Toggle? Toggle => gameObject.FindComponent<Toggle>();

    public override void OnStart()
    {
        if (Toggle is not { } toggle)
            return;
        toggle.OnChange.Clear();
        toggle.OnChange.Add(OnChange);
    }

    public void SetListener(BoolDelegate? cb) => m_cb = cb;

    /// <summary>Shows a state without telling it.</summary>
    public void Init(bool isCheck)
    {
        m_told = isCheck;
        SetCheck(isCheck);
    }

    public void SetCheck(bool isCheck)
    {
        this.isCheck = isCheck;
        if (Toggle is { } toggle)
            toggle.Value = isCheck;
    }

    /// <summary>A fixed box goes back to its state when it is tapped.</summary>
    public void SetDisable(bool disable) => this.disable = disable;

    void OnChange(Toggle toggle)
    {
        if (disable && toggle.Value != isCheck)
        {
            toggle.Value = isCheck;
            m_cb?.Invoke(isCheck);
        }
        else if (toggle.Value != m_told)
        {
            m_told = isCheck = toggle.Value;
            m_cb?.Invoke(isCheck);
        }
    }
}

namespace Crownmere;

/// <summary>Five boxes that show how four things become one, or how one falls into four.</summary>
public sealed class XSynthesisView : XUIBehaviour
{
    /// <summary>The boxes stand a little closer together for gems.</summary>
    public const int Plain = 0, Gems = 1;

    const int Round = ForgeMaterials.Ratio;
    const float FlightSeconds = 0.5f, TellSeconds = 0.75f, LightSeconds = 1.5f;
    const int High = 70;

    static readonly int[] s_wide = [156, 144];

    int m_type_pos;

    /// <param name="center_id">The item in the middle.</param>
    /// <param name="round_id">The one around it.</param>
    /// <param name="round_count">How many of that there are.</param>
    /// <param name="type_pos"><see cref="Plain"/> or <see cref="Gems"/>.</param>
    public void SetViewBox(string center_id, string round_id, long round_count, int type_pos)
    {
        m_type_pos = type_pos;
        ResetPos();
        Box(0).SetItem(center_id, 0);
        for (var i = 1; i <= Round; i++)
        {
            Box(i).Clear();
            if (i <= round_count)
                Box(i).SetItem(round_id, 0);
            Box(i).gameObject.GetElement("Add").SetActive(i > round_count);
        }
    }

    public void ResetPos()
    {
        for (var i = 1; i <= Round; i++)
        {
            Box(i).gameObject.GetComponent<TweenPosition>()?.Destroy();
            Box(i).gameObject.LocalPosition = Place(i);
        }
        xSubObject("ContainerAdd").SetActive(false);
    }

    /// <summary>The outer things fly into the middle and become one.</summary>
    public void FlyToCenter(Action? cb)
    {
        ResetPos();
        for (var i = 1; i <= Round; i++)
            TweenPosition.Begin(Box(i).gameObject, FlightSeconds, default);
        CallLater(FlightSeconds, () => ShowLightEffect(true));
        CallLater(TellSeconds, () => cb?.Invoke());
        CallLater(LightSeconds, () =>
        {
            ShowLightEffect(false);
            ResetPos();
        });
    }

    /// <summary>The thing in the middle falls into the outer ones.</summary>
    public void FlyRoundFromCenter(Action? cb)
    {
        xSubObject("ContainerAdd").SetActive(true);
        for (var i = 1; i <= Round; i++)
        {
            Box(i).gameObject.LocalPosition = default;
            TweenPosition.Begin(Box(i).gameObject, FlightSeconds, Place(i));
        }
        ShowLightEffect(true);
        CallLater(TellSeconds, () =>
        {
            ShowLightEffect(false);
            ResetPos();
            cb?.Invoke();
        });
    }

    public void ShowLightEffect(bool isShow) => xSubObject("effect").SetActive(isShow);

    protected override void OnDisable()
    {
        ResetPos();
        ShowLightEffect(false);
        base.OnDisable();
    }

    XZemViewBox Box(int place) => xWidget<XZemViewBox>($"{place}");

    /// <summary>The corners: upper left, upper right, lower left, lower right.</summary>
    Vector3 Place(int box) => new(s_wide[m_type_pos] * (box % 2 == 0 ? 1 : -1), High * (box <= 2 ? 1 : -1), 0);
}

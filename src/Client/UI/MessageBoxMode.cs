namespace Crownmere;

/// <summary>The buttons of a message box.</summary>
public enum MessageBoxMode
{
    OK,
    OK_CANCEL,
    OK_NO_CANCEL,

    /// <summary>The caller's buttons; the same with a cross that closes the box.</summary>
    CUSTOM,
    CUSTOM_CLOSE,
    OK_CANCLE_CLOSE, // sic
    OK_CANCLE_CLOSE_CUSTOM,
    OK_CANCLE_CUSTOM,
}

/// <summary>How the lines of a text lie; automatic follows the label's pivot.</summary>
public enum TextAlignment { Automatic, Left, Center, Right, Justified }

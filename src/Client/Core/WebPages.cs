namespace Crownmere;

/// <summary>Opens addresses in the player's browser. Only web and e-mail addresses: a link may come from anyone.</summary>
public static class WebPages
{
    /// <summary>Hands a checked address to the system; the window sets it.</summary>
    public static Action<string> Launch { get; set; } = static _ => { };

    /// <summary>Begins a letter in the player's own mail program.</summary>
    public static void Write(string address)
    {
        if (System.Net.Mail.MailAddress.TryCreate(address, out var mail))
            Launch("mailto:" + Uri.EscapeDataString(mail.Address).Replace("%40", "@"));
    }

    public static bool Open(string? address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https"))
        {
            GlobalManager.Log("not a web address: " + address);
            return false;
        }
        Launch(uri.AbsoluteUri);
        return true;
    }
}

using System.Text.RegularExpressions;

namespace Crownmere;

/// <summary>Hides passwords, tokens and keys in whatever is logged or reported.</summary>
public static partial class Secrets
{
    /// <summary>What is secret wherever it stands.</summary>
    const string Names = """
        access_token|pf_access_token|token|pw|mpw|confirm_pw|userPW|password|guest_password|new_password|code|l_mail_code|adminsid
        |xdebug_key|XDEBUG_SESSION_START|secret_key|pay_order_key|facebookClientToken|bind_uid|fid|userID|login_d_uid|signed_request
        """;

    /// <summary>The text with the values of all secret fields masked, in JSON, in JSON within JSON and in addresses.</summary>
    public static string Mask(string text)
    {
        // Most lines hold neither.
        if (text.Contains('"'))
            text = InJson().Replace(text, "${name}***");
        return text.Contains('=') ? InAddress().Replace(text, "${name}***") : text;
    }

    // A value ends with the kind of quote that it began with, or with a text that breaks off.
    [GeneratedRegex($$"""
        (?<name>"(?:{{Names}})\\*"\s*:\s*)
        (?:(?<quote>\\*")(?:(?!(?<!\\)\k<quote>).)*\k<quote>?|[^\s,{}\[\]"]+)
        """, RegexOptions.Singleline | RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex InJson();

    // A guest's device is his key to the game, and the log-in sends it under several names.
    [GeneratedRegex($$"""
        (?<name>[?&](?:{{Names}}|uid|c_device_id|request_s)=)[^&\s"]*
        """, RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex InAddress();
}

using System.Collections.Frozen;

namespace Crownmere;

/// <summary>The kinds of mail that say more than plain words, or put them otherwise. Kinds that read alike share a name.</summary>
public enum MailKind
{
    /// <summary>Each word is a line.</summary>
    Lines = -1,
    Plain = 0,
    Invitation = 23,
    /// <summary>Its gift is in the bag already.</summary>
    Credited = 49,
    ArenaPlace = 87,
    /// <summary>The player's place in the arena of the ancient realm.</summary>
    AncientArenaPlace = 88,
    AllianceTitle = 101,
    /// <summary>
    /// A building of the alliance: who has built, scouted, attacked or destroyed it. Nobody has done it when one is only gone.
    /// </summary>
    Built = 103,
    Scouted = 108,
    Attacked = 110,
    Destroyed = 117,
    Gone = 118,
    Thanks = 120,
    Purchase = 126,
    /// <summary>What a stage of the ancient realm brings.</summary>
    AncientStage = 132,
    AncientColour = 136,
    QuietMembers = 143,
    OpenAlliances = 146,
    /// <summary>For whoever plays on a phone too.</summary>
    OnThePhone = 155,
    /// <summary>Its words are moments, by the clocks of the server and of the reader.</summary>
    Moments = 178,
    /// <summary>It tells of a wonder.</summary>
    Wonder = 195,
    Countdown = 200,
    AuctionEnd = 221,
    /// <summary>Its words are moments by the server's clock.</summary>
    ServerMoments = 224,
    /// <summary>Buildings of the alliance in the ancient realm.</summary>
    AncientBuilt = 261,
    AncientScouted = 262,
    AncientAttacked = 263,
    AncientDestroyed = 265,
    AncientGone = 266,
    Cured = 308,
    WebShop = 318,
    OpenSurvey = 1002,
    Survey = 1004,
}

public static class MailKinds
{
    /// <summary>The numbers of kinds that read like another one.</summary>
    static readonly FrozenDictionary<int, MailKind> s_alike = new (MailKind Kind, int[] Numbers)[]
    {
        (MailKind.Built, [104, 105, 113, 114, 115, 116, 123, 124]), (MailKind.Scouted, [109]), (MailKind.Attacked, [111]),
        (MailKind.Gone, [119]), (MailKind.AncientBuilt, [264, 267]), (MailKind.AncientStage, [133, 134, 175, 176, 177]),
        (MailKind.Credited, [401]), (MailKind.Moments, [179, 187, 201]), (MailKind.Wonder, [199]), (MailKind.Countdown, [202]),
        (MailKind.ServerMoments, [238]),
    }.SelectMany(static row => row.Numbers.Select(number => (number, row.Kind)))
        .ToFrozenDictionary(static pair => pair.number, static pair => pair.Kind);

    /// <summary>What kind of mail one of the game itself is.</summary>
    public static MailKind Of(JsonTree mail)
    {
        var number = mail.GetInt("tp");
        return s_alike.GetValueOrDefault(number, (MailKind)number);
    }

    /// <summary>Whoever answers its questions gets the gift.</summary>
    public static bool IsSurvey(JsonTree mail) => Of(mail) is MailKind.OpenSurvey or MailKind.Survey;
}

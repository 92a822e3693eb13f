namespace Crownmere;

/// <summary>What the message about friends tells of its lord.</summary>
public enum FriendNews { Asks = 1, IsFriend, HasSentGift, IsGone, HasRefused, TakesBack }

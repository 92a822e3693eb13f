namespace Crownmere;

/// <summary>The cards that can stand in the chat in place of words; their "chatType" says which it is.</summary>
public static class ChatCard
{
    public const string Report = "emailShare", Proposal = "propose", HeroWish = "claimHeroFightCard", Egg = "chat_gift";
}

namespace Crownmere;

/// <summary>What has happened to a member of an alliance, as the message about it says.</summary>
public enum MemberNews { Joined = 1, Changed, Left, Dissolved }

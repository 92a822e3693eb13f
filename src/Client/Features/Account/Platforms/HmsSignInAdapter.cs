namespace Crownmere;

/// <summary>Logs in with a Huawei account.</summary>
public sealed class HmsSignInAdapter : SignInAdapter
{
    protected override SignInService Service { get; } = new("hms", "HmsSignInFragment", "OpenId", KnowsGuests: false);

    public void HmsSignInSuccessCallback(string account) => OnSignedIn(account);

    public void HmsSignInErrorCallback(string error) => Fail(error);

    public void HmsSignOutCallback(string answer) => OnSignedOut(answer);
}

namespace Crownmere;

/// <summary>Logs in with a Facebook account.</summary>
public sealed class FBAdapter : SignInAdapter
{
    protected override SignInService Service { get; } = new("facebook", "FacebookFragment", "Id", KnowsGuests: false);

    public void FacebookSignInSuccessCallback(string account) => OnSignedIn(account);

    public void FacebookSignInErrorCallback(string error) => Fail(error);

    public void FacebookSignOutCallback(string answer) => OnSignedOut(answer);
}

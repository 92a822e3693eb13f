namespace Crownmere;

/// <summary>Logs in with a Google account.</summary>
public sealed class GoogleAuthAdapter : SignInAdapter
{
    protected override SignInService Service { get; } = new("google", "GoogleSignInFragment", "Id", ClientId: "google_client_id");

    public void GoogleSignInSuccessCallback(string account) => OnSignedIn(account);

    public void GoogleSignInErrorCallback(string error) => Fail(error);

    public void GoogleSignOutCallback(string answer) => OnSignedOut(answer);
}

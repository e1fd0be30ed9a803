using System.Security.Cryptography.X509Certificates;
using Brambello.Engine.Hosting;
using Brambello.Game.Core;

namespace Brambello.Game.Net;

/// <summary>A check for encrypted requests that accepts only the server whose public key the configuration names. The game doesn't use it yet.</summary>
public static class CertPublicKey
{
    public static bool ValidateCertificate(X509Certificate certificate) =>
        Run.Get<GameConfiguration>() is { mCertPublicKey: { Length: > 0 } expected }
        && expected.Equals(certificate.GetPublicKeyString(), StringComparison.OrdinalIgnoreCase);
}

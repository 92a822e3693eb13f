namespace Crownmere;

// The shops that do everything in the same way.

public sealed class AskdSdkBridge() : MarloSdkBridge("askd", hasExit: true);

public sealed class AybtSdkBridge() : MarloSdkBridge("", hasExit: false);

public sealed class AyouxibtSdkBridge() : MarloSdkBridge("", hasExit: true);

public sealed class DamaiSdkBridge() : MarloSdkBridge("", hasExit: false);

public sealed class ShenqiSdkBridge() : MarloSdkBridge("", hasExit: false);

public sealed class YuedqSdkBridge() : MarloSdkBridge("", hasExit: true);

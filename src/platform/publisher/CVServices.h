#pragma once

// The publisher's pages and prompts. This edition has none to show.
namespace CVServices
{
inline void ShowCustomerSupportWebView() {}
inline void ShowTermsPopupWebView() {}
inline void ShowRatePopup() {}
inline bool CanShowRatePopup() { return false; }
} // namespace CVServices

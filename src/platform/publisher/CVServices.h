#pragma once

// The publisher's pages, as far as they have an address, and its prompts, which never open: they need a phone.
namespace CVServices
{
inline void ShowCustomerSupportWebView() {}
void ShowMoreGamesWebView();
void ShowTermsPopupWebView();
inline void ShowRatePopup() {}
inline bool CanShowRatePopup() { return false; }
} // namespace CVServices
